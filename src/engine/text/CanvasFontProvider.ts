import type { Stream } from '../content/streams';
import type { IPlatform } from '../platform/IPlatform';
import { CanvasDynamicTextDrawer } from './dynamic/CanvasDynamicTextDrawer';
import { MultiSizeTexturePool } from './dynamic/MultiSizeTexturePool';
import type { IFontProvider } from './IFontProvider';
import { fontFamilyOf, TtfResource } from './TtfGlyphMap';

/** Serves fonts that the host has loaded and draws on its canvases. */
export class CanvasFontProvider implements IFontProvider {
  createResource(stream: Stream) {
    const family = fontFamilyOf(stream);
    return family === undefined ? undefined : new TtfResource(family);
  }

  createDynamicTextDrawer(stream: Stream, { gameView, graphicsDevice }: IPlatform) {
    return new CanvasDynamicTextDrawer(stream, gameView, new MultiSizeTexturePool(graphicsDevice));
  }
}
