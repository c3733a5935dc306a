import { SurfaceFormat } from '../graphics/enums';
import type { IGraphicsDevice } from '../graphics/IGraphicsDevice';
import { Size } from '../graphics/math/Size';
import { DisposableExtension } from '../resources/DisposableExtension';
import { DisposableResource } from '../resources/DisposableResource';
import { TtfGlyphMap, type TtfResource } from './TtfGlyphMap';
import { TtfGlyphSheet } from './TtfGlyphSheet';

/** Makes glyph maps of one font file, which share their sheets whatever their size. */
export class TtfGlyphMapSource extends DisposableResource {
  static readonly defaultTextureSize = new Size(TtfGlyphSheet.INITIAL_SIDE, TtfGlyphSheet.INITIAL_SIDE);

  readonly textureSize = TtfGlyphMapSource.defaultTextureSize.clone();
  private readonly sheets: (TtfGlyphSheet | undefined)[] = [undefined, undefined];

  constructor(
    private readonly resource: TtfResource,
    private readonly device: IGraphicsDevice,
  ) {
    super();
    DisposableExtension.addReference(resource);
  }

  getGlyphMap(premultiplied: boolean): TtfGlyphMap {
    return new TtfGlyphMap((this.sheets[+premultiplied] ??= this.createSheet(premultiplied)), this.resource);
  }

  protected override onDisposing(disposing: boolean) {
    for (const held of [...this.sheets, this.resource]) DisposableExtension.release(held);
    super.onDisposing(disposing);
  }

  private createSheet(premultiplied: boolean) {
    const { width, height } = this.textureSize;
    const sheet = new TtfGlyphSheet(SurfaceFormat.Alpha8, width, height, premultiplied, this.device);
    DisposableExtension.addReference(sheet);
    return sheet;
  }
}
