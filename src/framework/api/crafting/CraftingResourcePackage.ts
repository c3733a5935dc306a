import { list, string } from '#core/records/fields';

export class CraftingResourceItem {
  id = 0;
  key = string();
  name = string();
  isNew = false;
  isSpecial = false;
  count = 0;
  rarity = 0;
}

/** What an opened crafting box held. */
export class CraftingResourcePackage {
  resources = list(CraftingResourceItem);
  packageId = 0;
  packageType = string();
  packageName = string();
}
