import { list, record } from '#core/records/fields';

export class CashbackBalances {
  payback_new = 0;
  max_win_new = 0;
  xl_wins_new = 0;
  leprechaun = 0;
  pet_wash_me = 0;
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
