import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { list, record } from '#core/records/fields';
import { Signal } from '#core/signals/Signal';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { PaymentOptionDto } from '#framework/api/payments/paymentPages';
import { IGameSession } from '#framework/services/session/IGameSession';
import { PaymentService } from '../core/PaymentService';

/** One purchase that has begun. */
export class PurchaseNote {
  ticket = 0;
  userId = 0;
  pageId = 0;
  /** The server has booked the goods. */
  isBooked = false;
  option = record(PaymentOptionDto, new PaymentOptionDto());
}

const KEY = 'UntoldPurchases';
const maxNotes = 10;

/**
 * Notes on the device what is being bought, until the player has seen it in the success popup. Once the store has
 * forgotten a purchase, nothing else would tell of it after a reload. A note that is not booked stands for a purchase
 * without an answer, which must not be charged again.
 */
export class UntoldPurchases {
  /** The player has been told of a purchase, if need be after a restart. */
  readonly told = new Signal<[ticket: number, option: PaymentOptionDto]>();
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly session = inject(IGameSession);
  private readonly payments = inject.optional(PaymentService);
  private readonly log = new Logger('UntoldPurchases');
  /** The tickets that a page is waiting for. It tells of them itself. */
  private readonly awaited = new Set<number>();
  private notes: readonly PurchaseNote[] = this.storage.get(list.of(PurchaseNote), KEY, []);

  constructor() {
    // This comes before the acknowledgement.
    this.payments?.purchaseVerified.add(({ extra }) => this.markBooked(extra.transactionId), this);
  }
  /** What the signed-in player has been given unseen. */
  getBooked() {
    return this.ownNotes.filter((one) => one.isBooked);
  }
  find(ticket: number | undefined): PurchaseNote | undefined {
    return this.notes.find((one) => one.ticket === ticket);
  }
  isAwaited(ticket: number) {
    return this.awaited.has(ticket);
  }
  /** The player's purchase from that page whose end is not known. */
  findUnanswered(pageId: number): PurchaseNote | undefined {
    return this.ownNotes.find((one) => !one.isBooked && one.pageId === pageId);
  }
  /**
   * Asks the store and the server once more, for a page that waits. It resolves to the note, which tells whether the goods
   * are booked now, or to nothing when the player has not paid.
   */
  async settleAsync({ ticket, option }: PurchaseNote): Promise<PurchaseNote | undefined> {
    this.awaited.add(ticket);
    try {
      const isUnfinished = await this.payments?.isUnfinishedAsync(option.mobileProductName ?? '');
      if (!isUnfinished && !this.find(ticket)?.isBooked) this.forget(ticket);
    } finally {
      this.awaited.delete(ticket);
    }
    return this.find(ticket);
  }
  add(ticket: number, pageId: number, option: PaymentOptionDto) {
    const userId = this.session.sessionInfo?.userDbId ?? 0;
    const note = Object.assign(new PurchaseNote(), { ticket, userId, pageId, option });
    this.save([...this.notes, note].slice(-maxNotes));
  }
  forget(ticket: number | undefined) {
    const note = this.find(ticket);
    if (!note) return;
    this.save(this.notes.filter((one) => one !== note));
    if (note.isBooked) this.told.emit(note.ticket, note.option);
  }

  private get ownNotes() {
    const userId = this.session.sessionInfo?.userDbId;
    return this.notes.filter((one) => one.userId === userId);
  }
  private markBooked(ticket: number) {
    const note = this.find(ticket);
    if (!note) return;
    note.isBooked = true;
    this.save(this.notes);
  }
  private save(notes: readonly PurchaseNote[]) {
    this.notes = notes;
    try {
      if (notes.length) this.storage.set(list.of(PurchaseNote), KEY, [...notes]);
      else this.storage.remove(KEY);
    } catch (error) {
      // The notes still serve until the client ends, and a full storage must not keep the player from buying.
      this.log.warn('The purchases were not noted', error);
    }
  }
}
