import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import * as kit from '../../kit';
import { Slot278Config, Slot278FakeFreeSpinReelsConfig } from './Slot278Config';

/** Cells that wilds will take come without an icon, and show an ordinary one until then. No answer opens a bonus. */
export class Slot278EmptyIconsModifier implements kit.IResponseModifier, kit.ISpinMappingModifier {
  private readonly config = inject(Slot278Config);
  private readonly random = new Random();

  modify(response: kit.SpinResponse) {
    const { regularIconIds } = this.config;
    response.isBonus = false;
    for (const icons of response.viewReels) {
      for (const [line, icon] of icons.entries()) {
        if (!icon) icons[line] = regularIconIds[this.random.next(regularIconIds.length)]!;
      }
    }
  }
}

export class Slot278NoBonusStartGameConverter extends kit.ModifyingStartGameResponseConverter {
  override convertObject(source: kit.StartGameResponseDto) {
    const response = super.convertObject(source);
    response.hasBonus = false;
    return response;
  }
}

export class Slot278ResponseProviderRegistrar extends kit.ResponseProvidersRegistrar {
  private readonly noBonusConverter = inject(Slot278NoBonusStartGameConverter);

  protected override registerStartGameProvider(registry: kit.IProviderFactory) {
    registry.register(kit.StartGameResponseDto, kit.StartGameResponse, this.noBonusConverter);
  }
}

/** Ordinary icons spin past, and are there when the machine is first opened. Free spins have strips of their own. */
export class Slot278RegularRandomIconsComponent extends kit.RandomIconsComponent {
  private readonly config = inject(Slot278Config);

  override initialize() {
    super.initialize();
    if (this.startGameResponse.spinResponse) return;
    const { regularEngineIndex, regularIconIds } = this.config;
    const engine = this.machineEnvironment.reelEngines[regularEngineIndex]!;
    const { lineCount, reelCount } = engine.reelConfig;
    engine.iconEnumerator.setInitialReels(
      kit.ReelsMatrixTools.randomizeAndWrapInViewReels(regularIconIds, lineCount, reelCount),
    );
    engine.showInitialIcons();
  }

  protected override getIconsRandomFunc(engineIndex: number) {
    const getStripIcon = super.getIconsRandomFunc(engineIndex);
    const { regularEngineIndex, regularIconIds } = this.config;
    return (reel: number, position: number) =>
      engineIndex === regularEngineIndex && this.isFreeSpins
        ? getStripIcon(reel, position)
        : regularIconIds[this.random.next(regularIconIds.length)]!;
  }
}

export class Slot278FakeReelsProvider implements kit.IFakeReelsProvider {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly config = inject(Slot278FakeFreeSpinReelsConfig);

  getFakeReels() {
    const { fakeFreeSpinReels } = this.config;
    const isOwn = this.responses.current.freeSpins.count > 0 && fakeFreeSpinReels.length > 0;
    const { spinedReels } = this.environment.gameConfig.regularSpinConfig;
    return (isOwn ? fakeFreeSpinReels : spinedReels).map((strip) => [...strip]);
  }
}

export class Slot278RegularEngineFakeReelsController implements kit.IFakeReelsController {
  private readonly fakeReelsProvider = inject(kit.IFakeReelsProvider);
  private readonly config = inject(Slot278Config);
  private readonly enumerators = inject(kit.IIconEnumeratorsProvider);

  updateFakeReels() {
    const rows = kit.toRows(this.fakeReelsProvider.getFakeReels());
    this.enumerators.iconEnumerators[this.config.regularEngineIndex]!.setSpinedReels(rows);
  }
}
