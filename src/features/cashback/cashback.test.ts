import { CashbackType } from '#framework/enums/CashbackType';
import { client, testClients } from '#test/clientRows';
import { CashbackApi } from '../common/cashback/CashbackApi';
import { startCashback } from '../common/cashback/CashbackApi.standin';

testClients([
  client(
    CashbackApi,
    {
      getCashbackStatusAsync: [[], [{ type: CashbackType.Leprechaun, isActive: true, totalCapacity: 250_000 }]],
      getCashbackBalancesAsync: [[], { awardInfo: { leprechaun: { capacitiesTillNow: 100_000 } } }],
    },
    (player) => startCashback(player, CashbackType.Leprechaun),
  ),
]);
