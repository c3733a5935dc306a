import { listens, on } from '#core/bus/handles';
import { DAY } from '#core/dates';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { RemoteAssetsSilentMode } from '#framework/enums/RemoteAssetsSilentMode';
import type { IPetButtonSource } from '../../common/bottomPanel/buttonSources';
import { IPetFeatureAndAssetsChecker } from '../../common/inApp/inAppServices';
import { PetDynamicAssetsNames, PetLobbyAssetModel } from '../art/petArtRecords';
import { IPetDynamicAssetsProvider } from '../art/PetDynamicAssetsProvider';
import { PetLobbyButtonUpdateEvent, TreatPointsReceivedEvent } from '../petMessages';
import { IPetDataProvider } from './PetClubProgressProvider';

/** What the pet's button in the lobby shows. */
export class PetButtonSource implements IPetButtonSource {
  readonly changed = new Signal();
  private readonly provider = inject(IPetDataProvider);
  private readonly checker = inject(IPetFeatureAndAssetsChecker);
  private readonly art = inject(IPetDynamicAssetsProvider);
  private readonly listening = listens(
    this,
    on(PetLobbyButtonUpdateEvent, () => this.changed.emit()),
    on(TreatPointsReceivedEvent, () => this.changed.emit()),
  );

  async getTreatPointsAsync(token: CancellationToken) {
    const club = await this.provider.getClubStateAsync(token);
    return club?.featureState?.featureClosed ? undefined : club?.treats;
  }

  isAssetsAvailableAsync() {
    return this.checker.isAssetsAvailable(RemoteAssetsSilentMode.None);
  }

  async loadIconAsync(holder: ContainerNode, token: CancellationToken) {
    const { ART_LOBBY_ICONS } = PetDynamicAssetsNames;
    const { lobbyIconSmall } = await this.art.getDynamicArtModelAsync(PetLobbyAssetModel, ART_LOBBY_ICONS, token);
    await this.art.loadImageAsync(lobbyIconSmall, holder, token);
  }

  async getLevelEndAsync(token: CancellationToken) {
    const end = (await this.provider.getClubStateAsync(token))?.levelEndDate;
    return end && end.getTime() - Date.now() < 2 * DAY ? end : undefined;
  }
}
