import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { PersonalOfferModel } from '#framework/api/offers/PersonalOfferModel';
import { PackageGroupReady } from '#framework/assets/assetEvents';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import { RollingOffer3ReopenRequestedMessage } from '../common/personalOffers/offerMessages';

/** Runs the showings of rolling offers, one at a time. */
export class RollingOfferStageController {
  private readonly remoteAssetsCommander = inject(IRemoteAssetsCommander);
  private readonly popups = inject(IPopupQueue);
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(PackageGroupReady, this.handlePackageGroupReady),
    on(UserChangedEvent, this.forget),
  );
  private player = new CancellationTokenSource();
  private missedOffer: PersonalOfferModel | undefined;
  /** What waits or is open: a showing that came by itself, and one that the player has asked for. */
  private readonly showings = new Set<'news' | 'expected'>();

  /** The page waits in the queue of popups, and while a machine is played. */
  async showAsync(offer: PersonalOfferModel, isExpected: boolean) {
    const kind = isExpected ? 'expected' : 'news';
    this.missedOffer = this.remoteAssetsCommander.isDownloaded(RemoteAssetsType.RollingOffer) ? undefined : offer;
    if (this.missedOffer || this.showings.has(kind) || (!isExpected && this.showings.size)) return;
    const { token } = this.player;
    this.showings.add(kind);
    let comesBack: boolean | undefined;
    try {
      const { RollingOfferSubStage } = await import('./RollingOffer3Controller');
      const order = {
        type: BlockingActionCommandType.RollingOfferPP,
        deferredInActiveMachine: true,
        isExpected,
        token,
        when: () => (offer.endTime?.getTime() ?? 0) > Date.now(),
      };
      comesBack = await this.popups.openSubStageAsync(order, RollingOfferSubStage, { offer });
    } finally {
      this.showings.delete(kind);
    }
    if (comesBack) this.requestAgain(offer, true);
  }

  private requestAgain({ offerId = '' }: PersonalOfferModel, isExpected: boolean) {
    this.events.sendMessage(new RollingOffer3ReopenRequestedMessage(offerId, isExpected));
  }

  /** On the web the package arrives only after the first lobby has asked. */
  private handlePackageGroupReady({ assetsType }: PackageGroupReady) {
    if (assetsType === RemoteAssetsType.RollingOffer && this.missedOffer) this.requestAgain(this.missedOffer, false);
  }

  private forget() {
    this.player.cancel();
    this.player = new CancellationTokenSource();
    this.missedOffer = undefined;
  }
}
