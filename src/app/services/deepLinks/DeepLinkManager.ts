import { enumTools } from '#core/records/enumTools';
import { string } from '#core/records/fields';
import { DeeplinkUrlParser } from '#framework/util/DeeplinkUrlParser';

/** The query parameters on which the client acts. */
export enum DeepLinkType {
  ReferralsCouponToken,
  CouponToken,
  /** Its value is the name of a `DeepLinkPlace`. */
  Navigation,
  MachineId,
}
export const DeepLinkTypeTools = enumTools('DeepLinkType', DeepLinkType);

/** A link as it is stored until it has been applied. */
export class DeepLinkItem {
  link = string();
}

/** Reads one link. */
export class DeepLinkManager {
  readonly linkItem = new DeepLinkItem();

  constructor(link: string | undefined) {
    this.linkItem.link = link;
  }

  /** True when the link asks nothing of the client, like the plain address of the page or of a campaign. */
  isEmpty(): boolean {
    return !DeepLinkTypeTools.members.some((type) => this.getValue(type));
  }

  getValue(type: DeepLinkType): string {
    return this.tryGetValue(DeepLinkTypeTools.toText(type));
  }

  /** Returns the empty text when the link has no such parameter. */
  tryGetValue(key: string): string {
    return DeeplinkUrlParser.tryGetParameterByName(this.linkItem.link, key);
  }
}
