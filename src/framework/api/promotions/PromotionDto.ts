import { string } from '#core/records/fields';

export class PromotionDto {
  promoEnded = false;
  promoType = string();
  name = string();
  remainingMillis = 0;
}
