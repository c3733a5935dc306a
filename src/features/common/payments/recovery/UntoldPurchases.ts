import { inject } from '#core/di/inject';
import { list, record } from '#core/records/fields';
import { Signal } from '#core/signals/Signal';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { PaymentOptionDto } from '#framework/api/payments/paymentPages';
import { IGameSession } from '#framework/services/session/IGameSession';
import { PaymentService } from '../core/PaymentService';

class PurchaseNote {
  ticket = 0;
  userId = 0;
  /** The server has booked the goods. */
  isBooked = false;
  option = record(PaymentOptionDto, new PaymentOptionDto());
}

const KEY = 'UntoldPurchases';
const maxNotes = 10;

/**
 * Notes on the device what is being bought, until the player has seen it in the success popup. Once the store has
 * forgotten a purchase, nothing else would tell of it after a reload.
 */
export class UntoldPurchases {
  /** The player has been told of a purchase, if need be after a restart. */
  readonly told = new Signal<[ticket: number, option: PaymentOptionDto]>();
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly session = inject(IGameSession);
  private readonly payments = inject.optional(PaymentService);

  constructor() {
    // This comes before the acknowledgement.
    this.payments?.purchaseVerified.add(({ extra }) => this.markBooked(extra.transactionId), this);
    // The recovery tells of its purchases itself.
    this.payments?.purchaseRecovered.add(({ extra }) => this.forget(extra.transactionId), this);
  }
  /** What the signed-in player has been given unseen. */
  getBooked() {
    const userId = this.session.sessionInfo?.userDbId;
    return this.notes.filter((one) => one.isBooked && one.userId === userId);
  }
  add(ticket: number, option: PaymentOptionDto) {
    const userId = this.session.sessionInfo?.userDbId ?? 0;
    this.save([...this.notes, Object.assign(new PurchaseNote(), { ticket, userId, option })].slice(-maxNotes));
  }
  forget(ticket: number | undefined) {
    const { notes } = this;
    const note = notes.find((one) => one.ticket === ticket);
    if (!note) return;
    this.save(notes.filter((one) => one !== note));
    if (note.isBooked) this.told.emit(note.ticket, note.option);
  }

  private get notes() {
    return this.storage.get(list.of(PurchaseNote), KEY, []);
  }
  private markBooked(ticket: number) {
    const { notes } = this;
    const note = notes.find((one) => one.ticket === ticket);
    if (!note) return;
    note.isBooked = true;
    this.save(notes);
  }
  private save(notes: PurchaseNote[]) {
    if (notes.length) this.storage.set(list.of(PurchaseNote), KEY, notes);
    else this.storage.remove(KEY);
  }
}
