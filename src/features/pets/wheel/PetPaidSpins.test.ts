import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { mapper } from '#core/records/mapper';
import { Signal } from '#core/signals/Signal';
import { PaymentOptionDto } from '#framework/api/payments/paymentPages';
import { WheelType } from '#framework/enums/WheelType';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { PurchaseLedger, PurchaseRecord } from '../../common/payments/core/PurchaseLedger';
import { wheelSpin } from '../../common/progress/wheel/WheelService.standin';
import { PetPaidSpins } from './PetPaidSpins';

test.each([
  { isTaken: true, waits: 0 },
  { isTaken: false, waits: 1 },
])(
  'a paid spin that was taken before its purchase was told: $isTaken. Afterwards $waits waits',
  ({ isTaken, waits }) => {
    const option = mapper.read(PaymentOptionDto, { bundle: { bundleItems: [wheelSpin(WheelType.PetFinal, 4)] } });
    const purchase = Object.assign(new PurchaseRecord(), { ticket: 7, option, isLate: true });
    const ledger = { booked: new Signal<[PurchaseRecord]>(), told: new Signal<[PurchaseRecord]>(), untold: [purchase] };
    const settings = new Map<unknown, unknown>();
    const stored = stub(IUserSettingProvider, {
      get: (_type: unknown, key: unknown, empty?: unknown) => settings.get(key) ?? empty,
      put: (key, value) => void settings.set(key, value),
    } as Partial<IUserSettingProvider>);
    const start = () => construct(PetPaidSpins, [], stored, stub(PurchaseLedger, ledger));
    const spins = start();
    ledger.booked.emit(purchase);
    if (isTaken) spins.remove(spins.find(WheelType.PetFinal, 4));
    ledger.untold = [];
    ledger.told.emit(purchase);
    expect(start().waiting).toHaveLength(waits);
  },
);
