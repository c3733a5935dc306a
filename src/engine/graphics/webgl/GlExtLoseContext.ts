import type { IGraphicsDevice } from '../IGraphicsDevice';

const RESTORE_DELAY_MS = 100;

/** Loses the context on purpose, for developers and tests; the device hears of it as of a real loss. */
export class GlExtLoseContext {
  private readonly extension: WEBGL_lose_context | null;
  private restoreTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(device: IGraphicsDevice) {
    this.extension = device.immediateContext.gl.getExtension('WEBGL_lose_context');
  }

  loseContext(restoreAfter: boolean) {
    if (!this.extension || this.restoreTimer !== undefined) return;
    this.extension.loseContext();
    if (!restoreAfter) return;
    this.restoreTimer = setTimeout(() => {
      this.restoreTimer = undefined;
      this.restoreContext();
    }, RESTORE_DELAY_MS);
  }

  restoreContext() {
    if (this.restoreTimer === undefined) this.extension?.restoreContext();
  }
}
