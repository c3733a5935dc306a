import { mapper } from '#core/records/mapper';

/** Keeps a text of what has happened to one controller, for a report of its failure. */
export class StateTracker {
  private info = '';

  trackObject(object: unknown, name: string) {
    this.info += `${now()} : ${name} = ${JSON.stringify(mapper.write(object))}\n`;
  }

  trackEvent(text: string) {
    this.info += `${now()} : ${text}\n`;
  }

  trackObjectOnEvent(text: string, object: unknown, name: string) {
    this.trackEvent(text);
    this.trackObject(object, name);
  }

  getTrackedInfo(): string {
    return this.info;
  }

  clearTrackCycle() {
    this.info = '';
  }
}

const now = () => new Date().toISOString();
