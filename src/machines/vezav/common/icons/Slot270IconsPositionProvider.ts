import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import type { IconIndex } from '../../../framework/reels/data/cells';
import { iconsOnReels } from '../../../framework/wins/presentation/winCells';

export interface IIconsPositionProvider {
  /** Returns the cells of the current answer that show one of these icons. */
  getIconsPositions(iconIds: readonly number[]): IconIndex[];
}
export const IIconsPositionProvider = service<IIconsPositionProvider>('IIconsPositionProvider');

/** Finds the cells of given icons in the latest answer. */
export class Slot270IconsPositionProvider implements IIconsPositionProvider {
  private readonly responses = inject(IResponseProvider);

  getIconsPositions(iconIds: readonly number[]) {
    return iconsOnReels(this.responses.current.viewReels, iconIds);
  }
}
