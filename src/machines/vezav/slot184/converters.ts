import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot184Config } from './Slot184Config';

export class Slot184SpinResponseConverter extends kit.DefaultSpinResponseConverter {
  constructor(protected readonly config: Slot184Config) {
    super();
  }
}

/** Icons that were collected in the last spin have already turned into others when the machine opens. */
export class Slot184StartGameResponseConverter extends kit.DefaultStartGameResponseConverter {
  constructor(private readonly config: Slot184Config) {
    super();
  }

  override map(source: kit.StartGameResponseDto, model: kit.StartGameResponse) {
    super.map(source, model);
    const stage = source.lastSpinResult?.gameStage ?? 0;
    const { spinResponse, initialReels } = model;
    if (!spinResponse) return;
    const found = kit.ReelsMatrixTools.find(spinResponse.viewReels, [...(this.config.collectiblesIcons[stage] ?? [])]);
    for (const { reel, line, drawableIndex } of found) {
      const icon = this.config.getSubstitutedIcon(stage, drawableIndex);
      spinResponse.viewReels[reel]![line] = icon;
      if (initialReels?.[line]) initialReels[line][reel] = icon;
    }
  }
}

export class Slot184ProviderFactory extends kit.ProviderFactory {
  constructor(config = inject(Slot184Config)) {
    super();
    this.register(kit.SpinResponseDto, kit.SpinResponse, new Slot184SpinResponseConverter(config));
    this.register(kit.StartGameResponseDto, kit.StartGameResponse, new Slot184StartGameResponseConverter(config));
    this.register(kit.ScatterResponseDto, kit.ScatterResponse, new kit.ScatterGameResponseProvider());
  }
}
