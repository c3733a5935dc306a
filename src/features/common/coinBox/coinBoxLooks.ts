/** The looks of a vault's or deposit box's screen, which combine into one mask. */
export enum CoinBoxLook {
  Normal = 0,
  MaxedOut = 1,
  MoreCoinsPromo = 2,
  SeedMultiplier = 4,
  VaultSale = 8,
}

export interface CoinBoxFacts {
  readonly isMaxedOut: boolean;
  readonly hasMoreCoins: boolean;
  readonly hasSeed: boolean;
  readonly hasSale: boolean;
  readonly oldCost: number;
}

/** A sale needs a former price, and hides the other promotions. */
export function looksOf({ isMaxedOut, hasMoreCoins, hasSeed, hasSale, oldCost }: CoinBoxFacts): CoinBoxLook {
  const base = isMaxedOut ? CoinBoxLook.MaxedOut : CoinBoxLook.Normal;
  if (hasSale && oldCost > 0) return base | CoinBoxLook.VaultSale;
  return base | (hasMoreCoins ? CoinBoxLook.MoreCoinsPromo : 0) | (hasSeed ? CoinBoxLook.SeedMultiplier : 0);
}
