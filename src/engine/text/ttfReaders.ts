import type { ContentTypeReader, ReaderContext, TypeReaderContext } from '../content/readers';
import { ResourceStream } from '../content/streams';
import type { BaseDynamicTextDrawer } from './dynamic/BaseDynamicTextDrawer';
import { PAGE_FONT_FAMILY } from './GlyphPainter';
import { IFontProvider } from './IFontProvider';
import { parseFontName } from './pageFontName';
import { type TtfGlyphMap, TtfResource } from './TtfGlyphMap';
import { TtfGlyphMapSource } from './TtfGlyphMapSource';

export class TtfResourceReader implements ContentTypeReader<TtfResource> {
  readType({ support, stream }: TypeReaderContext) {
    return support.mediaProviders.getProvider(IFontProvider)?.createResource(stream);
  }
}

export class TtfGlyphMapSourceReader implements ContentTypeReader<TtfGlyphMapSource> {
  readType({ support, resourceInfo }: ReaderContext) {
    const resource = support.contentManager.load(TtfResource, resourceInfo.name);
    return resource && new TtfGlyphMapSource(resource, support.game.platform.graphicsDevice);
  }

  async readTypeAsync({ support, resourceInfo }: ReaderContext) {
    const resource = await support.contentManager.loadByNameAsync(TtfResource, resourceInfo.name);
    return resource && new TtfGlyphMapSource(resource, support.game.platform.graphicsDevice);
  }

  readFallback({ support }: ReaderContext) {
    return new TtfGlyphMapSource(new TtfResource(PAGE_FONT_FAMILY), support.game.platform.graphicsDevice);
  }
}

/** For nodes that name a font and no size: they get the size that the name tells. */
export class TtfGlyphMapReader implements ContentTypeReader<TtfGlyphMap> {
  readType({ support, resourceInfo: { name } }: ReaderContext) {
    return createGlyphMap(support.contentManager.load(TtfGlyphMapSource, name), name);
  }

  async readTypeAsync({ support, resourceInfo: { name } }: ReaderContext) {
    return createGlyphMap(await support.contentManager.loadByNameAsync(TtfGlyphMapSource, name), name);
  }
}

function createGlyphMap(source: TtfGlyphMapSource | undefined, name: string) {
  const glyphMap = source?.getGlyphMap(true);
  if (glyphMap) glyphMap.context.size = parseFontName(name).size;
  return glyphMap;
}

export class DynamicTextDrawerReader implements ContentTypeReader<BaseDynamicTextDrawer> {
  readType({ support, stream }: TypeReaderContext) {
    return support.mediaProviders.getProvider(IFontProvider)?.createDynamicTextDrawer(stream, support.platform);
  }

  readFallback(context: ReaderContext) {
    return this.readType({ ...context, stream: new ResourceStream({ family: PAGE_FONT_FAMILY }) });
  }
}
