import { Handle } from '#core/tasks/Handle';
import { COMPLETED_TASK, delay, runAndForget } from '#core/tasks/tasks';

/** Over HTTP/1.1 a browser asks a host for so many files at a time. */
const connections = 6;
/** In milliseconds. */
const patience = 4000;

interface WaitingDownload {
  readonly isAwaited: boolean;
  readonly begin: () => void;
}

/**
 * Lets the downloads begin in an order of its own. A browser takes them as they were asked for, so what the player has pressed
 * for would come after all that is loaded ahead.
 */
export class DownloadTurns {
  /** Tells whether the player waits for what is asked for now. Until it is set, each download begins at once. */
  isAwaited: (() => boolean) | undefined;
  private readonly waiting: WaitingDownload[] = [];
  private running = 0;
  /** Grows while the line brings something. */
  private signs = 0;

  noteProgress() {
    this.signs++;
  }
  /** Resolves when the download may begin. The next one follows when the handle is disposed. */
  async takeAsync(): Promise<Handle> {
    await COMPLETED_TASK; // A press reaches the button before it reaches those who note it.
    const isAwaited = this.isAwaited?.();
    if (isAwaited !== undefined && this.running >= connections)
      await new Promise<void>((begin) => {
        this.waiting.push({ isAwaited, begin });
        if (this.waiting.length === 1) runAndForget(this.watchAsync(), this, 'Could not watch the downloads');
      });
    this.running++;
    return new Handle(() => {
      this.running--;
      this.noteProgress();
      const next = Math.max(
        0,
        this.waiting.findIndex(({ isAwaited }) => isAwaited),
      );
      this.waiting.splice(next, 1)[0]?.begin();
    });
  }

  /** While the line stands still, nobody waits for the others, so that each fails as soon as it would alone. */
  private async watchAsync() {
    while (this.waiting.length) {
      const before = this.signs;
      await delay(patience);
      if (this.signs === before) for (const { begin } of this.waiting.splice(0)) begin();
    }
  }
}
