import { date, int, record, string } from '#core/records/fields';
import { PaymentPageDto } from '../payments/paymentPages';

/** A payment page that is offered to this player for a time. */
export class PersonalOfferModel {
  offerId = string();
  /** Only some of the kinds are members of `PersonalOfferType`. */
  offerTypeId = int();
  endTime = date();
  /** It is gone once the player declines it. */
  takeOrLeave = false;
  viewCount = int();
  priority = int();
  assetKey = string();
  paymentPage = record(PaymentPageDto);
}
