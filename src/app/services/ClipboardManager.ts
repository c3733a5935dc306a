import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';

export class ClipboardManager {
  private readonly host = inject(ExternalApi);

  /** Returns whether the text was copied. */
  setText(text: string): boolean {
    return this.host.copyToClipboard(text) ?? false;
  }
}
export { ClipboardManager as IClipboardManager };
