import { ResourceStream, type Stream } from '../content/streams';
import { DisposableExtension } from '../resources/DisposableExtension';
import { DisposableResource } from '../resources/DisposableResource';
import { DynamicGlyphMap } from './DynamicGlyphMap';
import { TtfGlyphMapContext } from './TtfGlyphMapContext';
import type { TtfGlyphSheet } from './TtfGlyphSheet';

/** A font file that the page has loaded and knows under this family name. */
export class TtfResource extends DisposableResource {
  constructor(readonly family: string) {
    super();
  }
}

export class TtfGlyphMap extends DynamicGlyphMap {
  constructor(
    sheet: TtfGlyphSheet,
    private readonly resource: TtfResource,
  ) {
    super(sheet, new TtfGlyphMapContext(), resource.family);
    DisposableExtension.addReference(resource);
  }

  protected override onDisposing(disposing: boolean) {
    DisposableExtension.release(this.resource);
    super.onDisposing(disposing);
  }
}

/** The stream of a font carries the face that the page has loaded, or in the phone shell the font's asset info. */
export function fontFamilyOf(stream: Stream | undefined): string | undefined {
  const font =
    stream instanceof ResourceStream ? (stream.resource as { family?: string; url?: string } | undefined) : undefined;
  return font?.family ?? font?.url;
}
