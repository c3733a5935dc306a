import { LogManager } from '#core/logging/LogManager';
import { type PictureScene, Stage } from './Stage';

LogManager.init();

async function renderScene(modulePath: string, name: string, losesContext: boolean) {
  const scenes = (await import(/* @vite-ignore */ modulePath)) as Record<string, PictureScene>;
  const stage = await Stage.createAsync();
  try {
    const result = await scenes[name]!(stage);
    if (losesContext) {
      stage.step(0);
      await stage.loseContextAsync(() => stage.step(0));
    }
    stage.step(0);
    const bytes = stage.readPixels();
    const glError = stage.platform.gameView.context.getError();
    const pixels = btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
    return { result, pixels, glError, drawCalls: stage.device.immediateContext.frameStatistic.drawCalls };
  } finally {
    stage.dispose();
  }
}

export type RenderScene = typeof renderScene;
Object.assign(globalThis, { renderScene });
