import { IconOverlay } from '#app/lobby/icons/IconOverlay';
import { ILobbyIconModelFactory } from '#app/lobby/icons/LobbyIconModelFactory';
import type { SlotModel } from '#app/lobby/icons/SlotModel';
import { LobbyRoomChangedEvent, LobbyStageEarlyRunEvent } from '#app/lobby/lobbyEvents';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import {
  MachineDownloadFinishEvent,
  MachineDownloadHideIconEvent,
  MachineDownloadProgressEvent,
  MachineDownloadShowIconEvent,
  MachineDownloadStartEvent,
} from '#framework/assets/downloads/machineDownloadEvents';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { IFaceliftFeatureChecker } from '#framework/services/switches/FaceliftFeatureChecker';

class DownloadingState {
  downloading = false;
  progress = 0;
  showIcon = false;
}

/** Shows the download of a machine on all its icons, also on those that are made later. */
export class MachineDownloadIndicatorController {
  private readonly vezavManager = inject(IVezavManager);
  private readonly models = inject(ILobbyIconModelFactory);
  private readonly facelift = inject(IFaceliftFeatureChecker);
  /** A page opens a machine at once, so that nothing has to be downloaded first. */
  private readonly isOnWebPage = inject(ExternalApi).isWeb();
  private readonly states = new Map<number, DownloadingState>();
  private readonly listening = listens(
    this,
    on(MachineDownloadStartEvent, ({ gameIds }) => this.change(gameIds, { downloading: true })),
    on(MachineDownloadProgressEvent, ({ gameId, progress }) => this.change([gameId], { progress })),
    on(MachineDownloadFinishEvent, ({ gameIds }) => this.change(gameIds, { downloading: false, showIcon: false })),
    on(MachineDownloadShowIconEvent, ({ gameIds }) => this.change(gameIds, { showIcon: true, downloading: false })),
    on(MachineDownloadHideIconEvent, ({ gameIds }) => this.change(gameIds, { showIcon: false })),
    on(LobbyStageEarlyRunEvent, this.showAll),
    on(LobbyRoomChangedEvent, this.showAll),
  );

  private showAll() {
    this.change([...this.states.keys()], {});
  }

  private change(machineIds: readonly number[], news: Partial<DownloadingState>) {
    const tiles = this.facelift.faceliftEnabled
      ? [this.models.getLastPlayedModel(), this.models.getRecommendedModel()]
      : [];
    for (const id of machineIds) {
      const state = Object.assign(this.states.get(id) ?? new DownloadingState(), news);
      this.states.set(id, state);
      for (const model of [...this.models.getSlotModels(id), ...tiles]) {
        if (model.machineId === id) this.show(model, state);
      }
    }
  }

  private show(model: SlotModel, { downloading, progress, showIcon }: DownloadingState) {
    const isLoading = downloading && !this.vezavManager.isLocked(model.machineId);
    const set = (overlay: IconOverlay, isOn: boolean) =>
      isOn ? model.addDynamicOverlay(overlay) : model.removeDynamicOverlay(overlay);
    set(IconOverlay.DownloadIcon, showIcon && !isLoading && !this.isOnWebPage);
    set(IconOverlay.Loading, isLoading);
    if (isLoading) model.setDownloadProgress(progress);
  }
}
