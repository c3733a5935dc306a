import { int, string } from '#core/records/fields';

/** One thing to buy. The currency info of a feature adds the fields of what it sells. */
export class CurrencyInfo {
  optionId = int();
  /** Its name in the phone's store. */
  productName = string();
  isDefault = false;
  pageAttributeId = int();
  srPoints = 0;
  cost = 0;
  quantity = 0;
  backgroundUrl = string();
}
