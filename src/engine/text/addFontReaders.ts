import type { ContentTypeReaderManager } from '../content/readers';
import { AbstractGlyphMap } from './AbstractGlyphMap';
import { BaseDynamicTextDrawer } from './dynamic/BaseDynamicTextDrawer';
import { GlyphMapReader } from './glyphMapReaders';
import { TtfGlyphMap, TtfResource } from './TtfGlyphMap';
import { TtfGlyphMapSource } from './TtfGlyphMapSource';
import { DynamicTextDrawerReader, TtfGlyphMapReader, TtfGlyphMapSourceReader, TtfResourceReader } from './ttfReaders';

export function addFontReaders(readers: ContentTypeReaderManager) {
  readers
    .addReader(AbstractGlyphMap, new GlyphMapReader())
    .addReader(TtfGlyphMap, new TtfGlyphMapReader())
    .addReader(TtfGlyphMapSource, new TtfGlyphMapSourceReader())
    .addReader(TtfResource, new TtfResourceReader())
    .addReader(BaseDynamicTextDrawer, new DynamicTextDrawerReader());
}
