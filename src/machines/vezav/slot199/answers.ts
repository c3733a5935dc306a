import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot199Config } from './Slot199Config';

/** In re-spins all colours count as that of their mode. */
export class Slot199ResponseModifier implements kit.IResponseModifier {
  private readonly colours = inject(Slot199Config).reSpinModeColorIconsReplaceMapping;

  modify(response: kit.SpinResponse) {
    response.viewReels = this.colour(response.viewReels, response.reSpinModeId);
  }

  colour<T extends kit.ReelIcons | kit.RowIcons>(icons: T, reSpinModeId: number): T {
    const colour = this.colours.get(reSpinModeId);
    const all = [...this.colours.values()];
    if (colour === undefined) return icons;
    return icons.map((list) => list.map((icon) => (all.includes(icon) ? colour : icon))) as T;
  }
}

export class Slot199SpinResponseConverter extends kit.DefaultSpinResponseConverter {
  constructor(private readonly responseModifier: Slot199ResponseModifier) {
    super();
  }

  override map(source: kit.SpinResponseDto, model: kit.SpinResponse) {
    super.map(source, model);
    this.responseModifier.modify(model);
  }
}

/** The server sends the rows of the initial reels from below. */
export class Slot199StartGameResponseConverter extends kit.Slot119StartGameResponseConverter {
  constructor(private readonly responseModifier: Slot199ResponseModifier) {
    super();
  }

  override map(source: kit.StartGameResponseDto, model: kit.StartGameResponse) {
    super.map(source, model);
    const { spinResponse, initialReels } = model;
    if (!spinResponse) return;
    this.responseModifier.modify(spinResponse);
    // The reels open with what the answer says.
    if (initialReels) model.initialReels = this.responseModifier.colour(initialReels, spinResponse.reSpinModeId);
  }
}

export class Slot199ProviderFactory extends kit.DefaultProviderFactory {
  constructor(responseModifier = inject(Slot199ResponseModifier)) {
    super();
    this.register(kit.SpinResponseDto, kit.SpinResponse, new Slot199SpinResponseConverter(responseModifier));
    this.register(
      kit.StartGameResponseDto,
      kit.StartGameResponse,
      new Slot199StartGameResponseConverter(responseModifier),
    );
  }
}

/** Spins past one colour only. */
export class Slot199IconEnumerator extends kit.DefaultIconEnumerator {
  private readonly regularColorIcons: readonly number[];
  private switchIcon = 0;

  constructor(reelCount: number, lineCount: number, config: Slot199Config) {
    super(reelCount, lineCount);
    this.regularColorIcons = [...config.reSpinModeColorIconsReplaceMapping.values()];
  }

  setSwitchIconsParams(iconId: number) {
    this.switchIcon = iconId;
  }

  override setSpinedReels(rows: kit.RowIcons) {
    for (const row of rows) {
      for (const [index, icon] of row.entries()) {
        if (this.regularColorIcons.includes(icon)) row[index] = this.switchIcon;
      }
    }
    super.setSpinedReels(rows);
  }
}
