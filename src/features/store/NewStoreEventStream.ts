import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { EventStreamEventFactory as Events } from '#framework/services/eventstream/EventStreamEventFactory';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IEventStream } from '#net/eventstream/IEventStream';
import { NewStoreEventStreamType as Type, NewStorePaymentType } from './storeRecords';

const COLUMNS = 3;

/** Keeps what all events of one visit tell of the store. */
export class NewStoreEventStreamHelper {
  pageId = 0;
  kinds: readonly NewStorePaymentType[] = [];
  private readonly features = inject(IFeaturesChecker);
  private isBoosted = false;

  updateBoostMode(isOn: boolean) {
    this.isBoosted = isOn;
  }

  commonValues(type: Type) {
    const { length } = this.kinds;
    const offerPosition = this.kinds.indexOf(NewStorePaymentType.PersonalOffer) + 1;
    const lines = Math.ceil(length / COLUMNS);
    return [
      Type[type],
      this.pageId,
      Date.now(),
      1,
      length,
      lines,
      0,
      this.isBoosted,
      this.features.isEnabled(FeatureType.VipCenter),
      this.features.isEnabled(FeatureType.VipCenterEliteUsers),
      offerPosition,
    ] as const;
  }
}

export class NewStoreEventStream {
  readonly helper = new NewStoreEventStreamHelper();
  private readonly stream = inject(IEventStream);

  write(type: Exclude<Type, Type.OfferClicked>, funnelId?: string) {
    const build = {
      [Type.EnterStore]: Events.enterStore,
      [Type.CloseStore]: Events.closeStore,
      [Type.ReturnToStore]: Events.returnToStore,
      [Type.ExploreElite]: Events.exploreElite,
      [Type.CompareToVip]: Events.compareToVip,
      [Type.ContactHost]: Events.contactHost,
    }[type];
    this.stream.write((build as typeof Events.enterStore)(...this.helper.commonValues(type), funnelId));
  }

  writeOfferClicked(position: number, optionId: number, kind: NewStorePaymentType, ticket: number) {
    const common = this.helper.commonValues(Type.OfferClicked);
    this.stream.write(Events.offerClicked(...common, position, optionId, NewStorePaymentType[kind], ticket));
  }
}
