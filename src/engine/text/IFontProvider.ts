import { service } from '#core/di/service';
import type { Stream } from '../content/streams';
import type { IPlatform } from '../platform/IPlatform';
import type { BaseDynamicTextDrawer } from './dynamic/BaseDynamicTextDrawer';
import type { TtfResource } from './TtfGlyphMap';

/** Makes of a font file what draws with it. */
export interface IFontProvider {
  /** Returns nothing for a file that holds no font. */
  createResource(stream: Stream): TtfResource | undefined;
  createDynamicTextDrawer(stream: Stream, platform: IPlatform): BaseDynamicTextDrawer;
}
export const IFontProvider = service<IFontProvider>('IFontProvider');
