import { inject } from '#core/di/inject';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { INetworkStatusMonitor, NetworkConnection } from '#framework/services/connection/NetworkStatusMonitor';
import type { IVezavManager } from '#framework/services/lobby/VezavManager';
import { IApplicationMarketplace } from '../services/IApplicationMarketplace';
import { IScreenFactory } from '../ui/popups/system/ScreenFactory';
import type { IStage } from './IStage';
import { ISlotResourcesFacade } from './machineServices';

/** What a press on a machine's icon does. The machine is run afterwards when `needRunGame` says so. */
export abstract class SlotIconState {
  needRunGame = false;

  constructor(protected readonly slotsManager: IVezavManager) {}

  abstract onClick(slot: GameSubType): Promise<void>;

  available(slot: GameSubType): boolean {
    return this.slotsManager.isAvailable(slot);
  }
}

/** The page loads a machine as it opens. */
export class WebSlotIconState extends SlotIconState {
  async onClick(slot: GameSubType) {
    this.needRunGame = this.available(slot);
  }
}

export class UpdateRequiredSlotIconState extends SlotIconState {
  private readonly screenFactory = inject(IScreenFactory);
  private readonly marketplace = inject(IApplicationMarketplace);

  constructor(
    slotsManager: IVezavManager,
    private readonly stage: IStage<any, any>,
  ) {
    super(slotsManager);
  }

  async onClick(slot: GameSubType) {
    if (!this.available(slot)) return;
    const { screen, stageCancellationToken: token } = this.stage;
    using popup = await this.screenFactory.updateToPlay(token);
    if (await screen?.showModalPopupV3Async(popup, token)) this.marketplace.openUpdatePage();
  }
}

/** The popups of a stage that a download needs. */
export interface IDownloadPrompts {
  canDownloadOnMeteredConnection(game: GameSubType): Promise<boolean>;
  machineHardUpdate(game: GameSubType): Promise<boolean>;
  showItsOnTheWay(game: GameSubType): void;
  showNoInternetConnection(): void;
}

/** A phone runs a machine that it has, and downloads one that it lacks. */
export class DownloadableSlotIconState extends SlotIconState {
  private readonly network = inject(INetworkStatusMonitor);
  private readonly resources = inject.optional(ISlotResourcesFacade);

  constructor(
    slotsManager: IVezavManager,
    private readonly stage: IDownloadPrompts,
    private readonly onDownloadStarted?: () => unknown,
  ) {
    super(slotsManager);
  }

  async onClick(slot: GameSubType) {
    if (!this.available(slot)) return;
    const { resources } = this;
    if (!resources || (resources.isDownloaded(slot) && !resources.needsHardUpdate(slot))) {
      this.needRunGame = true;
    } else if (resources.isDownloading(slot)) {
      this.download(slot, resources); // before those that nobody waits for
      this.stage.showItsOnTheWay(slot);
    } else if (!this.network.isConnected) {
      this.stage.showNoInternetConnection();
    } else if (await this.mayDownloadAsync(slot, resources.needsHardUpdate(slot))) {
      this.download(slot, resources);
      await this.onDownloadStarted?.();
    }
  }

  private download(slot: GameSubType, resources: ISlotResourcesFacade) {
    this.slotsManager.allowAutoOpenAfterDownload(slot.gameSubTypeId);
    resources.download(slot);
  }

  private async mayDownloadAsync(slot: GameSubType, isUpdate: boolean) {
    if (isUpdate && !(await this.stage.machineHardUpdate(slot))) return false;
    const isMetered = this.network.status.connection === NetworkConnection.METERED;
    return !isMetered || this.stage.canDownloadOnMeteredConnection(slot);
  }
}
