import { inject } from '#core/di/inject';
import { FeatureGate, type GateSettings } from '#framework/assets/FeatureGate';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

/** The gate of a board game: its switches, its own package and those of the rewards' icons. */
export abstract class SlotBoardGameFeatureReadyController extends FeatureGate {
  private readonly remoteAssetsCommander = inject(IRemoteAssetsCommander);

  constructor(
    switches: Omit<GateSettings, 'assets'>,
    /** Left out where a theme chooses it. Then `packages` is overridden. */
    private readonly ownPackage = RemoteAssetsType.None,
  ) {
    super(switches);
  }

  override get isFeatureAssetsReady() {
    return this.packages.every((type) => this.remoteAssetsCommander.isDownloaded(type));
  }

  protected get packages(): readonly RemoteAssetsType[] {
    return [this.ownPackage, RemoteAssetsType.BenefitIcons, RemoteAssetsType.UnifiedBenefitIcons];
  }

  override hurry() {
    for (const type of this.packages) this.remoteAssetsCommander.checkToPrioritizeDownloading(type);
  }
}
export { SlotBoardGameFeatureReadyController as ISlotBoardGameFeatureReadyController };
