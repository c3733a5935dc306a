import { list, nullable, record } from '#core/records/fields';

/** The server leaves out the variants in which the player takes no part. */
export class CashbackBalances {
  payback_new = nullable(Number);
  max_win_new = nullable(Number);
  xl_wins_new = nullable(Number);
  leprechaun = nullable(Number);
  pet_wash_me = nullable(Number);
}

export class CashbackAwardInfo {
  bundleId = 0;
  totalCapacity = 0;
  totalCapacityBundleId = 0;
  capacitiesTillNow = 0;
}

export class CashbackAwardInfos {
  payback_new = record(CashbackAwardInfo);
  max_win_new = record(CashbackAwardInfo);
  xl_wins_new = record(CashbackAwardInfo);
  leprechaun = record(CashbackAwardInfo);
  pet_wash_me = record(CashbackAwardInfo);
}

export class CashbackBalancesResponse {
  balances = record(CashbackBalances);
  awardInfo = record(CashbackAwardInfos);
}

export class ZazoUserStateDto {
  amount = 0;
  balance = 0;
  lastSpin = 0;
  capacityReached = false;
  winAmounts = list(Number);
}
