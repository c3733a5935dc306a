import { IPopupQueue, type PopupOrder } from '#app/ui/popups/IPopupQueue';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { json } from '#core/records/fields';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, runAndForget, withTimeout } from '#core/tasks/tasks';
import { isRefusal } from '#framework/api/pipeline/apiErrors';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { IRewardsPresenter } from './rewards/collecting/RewardsPresenter';

/** A game that is opened waits no longer for a turn of earlier. */
const patience = 5 * SECOND;

class TurnNote {
  id = '';
  values = json();
  isSeen = false;
}

/**
 * The last turn of a game that pays at once, noted until the player has seen what it won. The server books a turn once for
 * its id, and answers a repeat as it answered at first. So a turn whose answer was lost, or which the player has left, is
 * asked for again: by the next press, and when the game is opened anew, also after a restart. The note stands on the device,
 * where a bad line cannot lose it, and among the player's settings, for whoever goes on at another device.
 *
 * ```ts
 * readonly lastPick = new UnseenTurn('Maze', (id, door: number) => this.api.pickAsync(door, id));
 * const pick = await this.lastPick.playAsync(door);
 * await this.lastPick.showAsync(this, 'Could not open the door', this.stopToken, () => this.openAsync(pick));
 * ```
 */
export class UnseenTurn<V extends readonly unknown[], A> {
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly settings = inject.lazy(IUserSettingProvider);
  private readonly session = inject(IGameSession);
  private readonly popups = inject.lazy(IPopupQueue);
  private readonly presenter = inject.lazy(IRewardsPresenter);

  constructor(
    private readonly game: string,
    private readonly send: (id: string, ...values: V) => Promise<A>,
  ) {}

  /** Whether the next press asks for a turn that was played before. */
  get isOpen() {
    return !!this.note;
  }
  /** The values with which the unseen turn was played. */
  get openValues() {
    return this.note?.values as V | undefined;
  }
  /** It takes no token, because what the server has booked must arrive. */
  playAsync(...values: V): Promise<A> {
    const id = this.note?.id ?? newGuid();
    this.write({ id, values, isSeen: false });
    return this.askAsync(id, values);
  }
  /** Gives the answer to a turn that the player has not seen to its end. The server may book it only now. */
  async recallAsync(): Promise<A | undefined> {
    const { note } = this;
    if (!note) return undefined;
    const asking = this.askAsync(note.id, note.values as V).catch((error: unknown) => {
      // What the server refuses was not booked, so there is nothing to tell.
      if (this.isOpen) throw error;
      return undefined;
    });
    return await guardAsync(this, 'Could not recall the last turn', () => withTimeout(asking, patience));
  }
  /**
   * Recalls the turn for a game that is not open, and queues a popup that tells what it has won. Returns whether there was
   * something to tell. What the player then still does not see is told the next time.
   */
  async tellAsync(title: string, rewardsOf: (answer: A) => SkuRewards, order: PopupOrder): Promise<boolean> {
    const answer = await this.recallAsync();
    if (!answer) return false;
    const rewards = rewardsOf(answer);
    if (rewards.isEmpty) {
      this.end();
      return false;
    }
    const telling = this.popups().runAsync({ ...order, notUnique: true, when: () => this.isOpen }, (token) => {
      this.end();
      return this.presenter().showAsync(rewards, { title, token, isBooked: true });
    });
    runAndForget(telling, this, 'Could not tell what the last turn has won');
    return true;
  }
  /**
   * Plays the turn out, and ends it. What fails there costs no prize. Whoever leaves meanwhile is told at the next visit, and
   * the call is cancelled.
   */
  async showAsync(
    owner: object,
    text: string,
    token: CancellationToken,
    show: (token: CancellationToken) => Promise<unknown>,
  ) {
    await guardAsync(owner, text, async () => {
      token.throwIfCancellationRequested();
      await show(token);
    });
    token.throwIfCancellationRequested();
    this.end();
  }
  /** The player sees what the turn has won. */
  end() {
    const { note } = this;
    if (note) this.write({ id: note.id, values: undefined, isSeen: true });
  }

  private get key() {
    return `Turn ${this.game} ${this.session.sessionInfo?.userDbId}`;
  }
  private get settingsKey() {
    return `Turn ${this.game}`;
  }
  private get note() {
    const notes = [this.storage.get(TurnNote, this.key), this.settings().get(TurnNote, this.settingsKey)];
    const seen = notes.filter((one) => one?.isSeen).map((one) => one!.id);
    return notes.find((one) => one && !seen.includes(one.id));
  }
  private write(fields: TurnNote) {
    const note = Object.assign(new TurnNote(), fields);
    this.storage.set(TurnNote, this.key, note);
    this.settings().put(this.settingsKey, note);
  }
  private async askAsync(id: string, values: V): Promise<A> {
    const ask = () => this.send(id, ...values);
    try {
      return await ask().catch(ask);
    } catch (error) {
      if (isRefusal(error)) this.end();
      throw error;
    }
  }
}
