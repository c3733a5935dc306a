import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ArgumentException, KeyNotFoundException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import type { IWorker } from '../../core/states/IWorker';
import type { QueuedJackpotPopup } from './jackpotPopups';
import type { JackpotWinData } from './jackpotRecords';

/** The won jackpots whose popups are still to come. */
export class JackpotPopupDataQueue {
  private readonly entries: JackpotWinData[] = [];

  put(entry: JackpotWinData) {
    this.entries.push(entry);
  }

  get() {
    return this.entries.shift();
  }

  peek() {
    return this.entries.at(0);
  }

  clear() {
    this.entries.length = 0;
  }
}

export interface IJackpotPopupDataProvider {
  getPopupData(): JackpotWinData | undefined;
}
export const IJackpotPopupDataProvider = service<IJackpotPopupDataProvider>('IJackpotPopupDataProvider');

/** Each read takes one entry from the queue. */
export class QueuedJackpotPopupDataProvider implements IJackpotPopupDataProvider {
  private readonly queue = inject(JackpotPopupDataQueue);

  getPopupData() {
    return this.queue.get();
  }
}

export interface IJackpotNameMapper {
  getType(index: number): string;
}
export const IJackpotNameMapper = service<IJackpotNameMapper>('IJackpotNameMapper');

export class JackpotNameMapper implements IJackpotNameMapper {
  constructor(private readonly types: readonly string[] = ['mini', 'minor', 'major', 'mega', 'super', 'grand']) {}

  getType(index: number) {
    const type = this.types[index];
    if (type === undefined) throw new KeyNotFoundException(`No jackpot has the index ${index}`);
    return type;
  }
}

export interface IJackpotPopupFactory {
  readonly popupType: string;
  createPopupAsync(token: CancellationToken): Promise<QueuedJackpotPopup>;
}
export const IJackpotPopupFactory = service<IJackpotPopupFactory>('IJackpotPopupFactory');

export interface IJackpotPopupFactorySelector {
  createPopupAsync(popupType: string, token: CancellationToken): Promise<QueuedJackpotPopup>;
}
export const IJackpotPopupFactorySelector = service<IJackpotPopupFactorySelector>('IJackpotPopupFactorySelector');

export class JackpotPopupFactorySelector implements IJackpotPopupFactorySelector {
  private readonly jackpotPopupFactories = inject.all(IJackpotPopupFactory);
  private readonly byType = new Map(this.jackpotPopupFactories.map((factory) => [factory.popupType, factory]));

  constructor() {
    if (this.byType.size < this.jackpotPopupFactories.length) {
      throw new ArgumentException('Two jackpot popup factories have the same type');
    }
  }

  async createPopupAsync(popupType: string, token: CancellationToken) {
    const factory = this.byType.get(popupType);
    if (!factory) throw new KeyNotFoundException(`No factory makes the jackpot popup "${popupType}"`);
    return await factory.createPopupAsync(token);
  }
}

export interface IQueuedJackpotPopupController {
  /** Takes the next entry, and resolves when its popup has closed. */
  showPopupAsync(token: CancellationToken): Promise<void>;
}
export const IQueuedJackpotPopupController = service<IQueuedJackpotPopupController>('IQueuedJackpotPopupController');

export interface IJackpotPopupProcessor {
  processAllJackpotPopupsAsync(token: CancellationToken): Promise<void>;
}
export const IJackpotPopupProcessor = service<IJackpotPopupProcessor>('IJackpotPopupProcessor');

export class JackpotPopupProcessor implements IJackpotPopupProcessor {
  private readonly jackpotPopupController = inject(IQueuedJackpotPopupController);
  private readonly jackpotPopupDataQueue = inject(JackpotPopupDataQueue);

  /** The queue is empty afterwards, whatever happens, so no jackpot turns up at a later spin. */
  async processAllJackpotPopupsAsync(token: CancellationToken) {
    const queue = this.jackpotPopupDataQueue;
    for (let entry = queue.peek(); entry && !token.isCancellationRequested; entry = queue.peek()) {
      await guardAsync(this, 'Could not show a jackpot', () => this.jackpotPopupController.showPopupAsync(token));
      if (queue.peek() === entry) queue.get();
    }
    queue.clear();
    token.throwIfCancellationRequested();
  }
}

export class JackpotPopupsWorker implements IWorker {
  private readonly jackpotPopupProcessor = inject(IJackpotPopupProcessor);

  doWorkAsync(token: CancellationToken) {
    return this.jackpotPopupProcessor.processAllJackpotPopupsAsync(token);
  }
}

/** Shows only the next popup. */
export class JackpotPopupWorker implements IWorker {
  private readonly popupController = inject(IQueuedJackpotPopupController);

  doWorkAsync(token: CancellationToken) {
    return this.popupController.showPopupAsync(token);
  }
}
