import { map, record, string } from '#core/records/fields';

// What the server publishes of the pictures of crafting.

export class CraftingDynamicAssetsNames {
  static readonly CUSTOMERS_POPUP_KEY = 'Art_Customers';
  static readonly RESOURCES_KEY = 'Art_Resources';
}

/** Raised for a picture that is not published or does not load. */
export class CraftingDynamicAssetsException extends Error {}

const addresses = () => map(String, String);

/** The pictures of each ingredient, by its key. */
export class CraftResourceArtAssetsDto {
  basic = addresses();
  big = addresses();
  /** Its picture on a shelf of the pantry. */
  shelf = addresses();
}
class WalkthroughArt {
  bubblechat = string();
}
export class CraftingTutorialArtAssetsDto {
  /** The pictures of the pages, by their names. */
  tutorial = addresses();
  walkthrough = record(WalkthroughArt);
}
/** What lies behind each page. */
export class CraftingBackgroundArt {
  main = string();
  storage = string();
  store = string();
  logo = string();
}
export class CraftingSetting {
  key = '';
  value = '';
}

/** The insides of the trucks: "icon" for the truck 0, then "icon1", "icon2" and so on. */
export class CraftTruckInsideArtModel {
  constructor(readonly icons: ReadonlyMap<string, string>) {}
}
