import { StartGameResponse } from '../../core/answers/StartGameResponse';
import { StartGameResponseDto } from '../api/gameRecords';
import { DefaultStartGameResponseConverter } from './converters';
import { DefaultProviderFactory } from './DefaultResponseProviderRegistrar';
import type { IResponseModifier } from './modifiers';

/** Edits the start-game answer only where the player left the machine in its re-spins. */
export class RespinAwareStartGameConverter extends DefaultStartGameResponseConverter {
  constructor(
    private readonly startModifier: IResponseModifier<StartGameResponse>,
    private readonly responseModifier: IResponseModifier,
  ) {
    super();
  }

  override convertObject(source: StartGameResponseDto) {
    const startGame = super.convertObject(source);
    if (!startGame.spinResponse?.reSpinCount) return startGame;
    // The start modifier reads the spin as the server sent it.
    this.startModifier.modify(startGame);
    this.responseModifier.modify(startGame.spinResponse);
    return startGame;
  }
}

export class RespinAwareProviderFactory extends DefaultProviderFactory {
  constructor(startModifier: IResponseModifier<StartGameResponse>, responseModifier: IResponseModifier) {
    super();
    this.register(
      StartGameResponseDto,
      StartGameResponse,
      new RespinAwareStartGameConverter(startModifier, responseModifier),
    );
  }
}

/** Blanks the reels with which the machine opens, except for the icons that are held. */
export class ReplaceIconsStartModifier implements IResponseModifier<StartGameResponse> {
  constructor(
    private readonly nonReplaceableIcons: readonly number[],
    private readonly replaceIconId: number,
  ) {}

  modify({ initialReels = [] }: StartGameResponse) {
    for (const icons of initialReels) {
      icons.forEach(
        (icon, index) => (icons[index] = this.nonReplaceableIcons.includes(icon) ? icon : this.replaceIconId),
      );
    }
  }
}
