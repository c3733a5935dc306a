import { MemoryStream, ResourceStream, type Stream, StreamWithAlphaPlane } from '#engine/content/streams';
import { ScaleOption } from '#engine/graphics/enums';
import { HtmlImageProvider } from '#engine/graphics/images/HtmlImageProvider';
import { TextureReader } from '#engine/graphics/images/TextureReader';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { ImageOption } from '#engine/graphics/textures/ImageOption';
import type { Texture2D } from '#engine/graphics/textures/Texture2D';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { RenderTargetRendererNode } from '#engine/nodes/sprites/RenderTargetRendererNode';
import { TextureNode } from '#engine/nodes/sprites/TextureNode';
import type { Stage } from '../rendering/Stage';
import { dds, ktx, pvr, repeated, zpvr } from './containerFiles';

function show(stage: Stage, texture: Texture2D | undefined, x: number, side = 32) {
  const node = Object.assign(new TextureNode(stage.game), { texture, boundingRect: new Rectangle(x, 0, side, side) });
  stage.game.root.addChild(node);
  return node;
}

/** Red above, blue below. */
const twoHalves = (pen: CanvasRenderingContext2D) => {
  Object.assign(pen, { fillStyle: '#f00' }).fillRect(0, 0, 8, 4);
  Object.assign(pen, { fillStyle: '#00f' }).fillRect(0, 4, 8, 4);
};

/** The same two halves from every kind of file; gives the opacities of two pixels of a PNG. */
export async function files(stage: Stage) {
  const halves = (red: number[], blue: number[], count: number) => [...repeated(red, count), ...repeated(blue, count)];
  const dxt = halves([0, 0xf8, 0, 0, 0, 0, 0, 0], [0x1f, 0, 0, 0, 0, 0, 0, 0], 2);
  const etc = halves([255, 0, 0, 0, 0, 0, 0, 0], [0, 0, 255, 0, 0, 0, 0, 0], 2);
  const solid = [0xfc, 0xfd, ...repeated([255], 6)];
  const astc = halves([...solid, 255, 255, 0, 0, 0, 0, 255, 255], [...solid, 0, 0, 0, 0, 255, 255, 255, 255], 2);
  const canvas = blankCanvas(8, 8);
  twoHalves(canvas.getContext('2d')!);
  canvas.getContext('2d')!.clearRect(7, 0, 1, 1);
  const png = await (await fetch(canvas.toDataURL())).arrayBuffer();

  const streams = [
    dds('DXT1', 8, 8, dxt),
    ktx(36196, 8, [etc]),
    ktx(37492, 8, [etc]),
    zpvr(pvr(27, 8, astc)),
    pvr(['argb', 0x04040404], 8, halves([0, 0xff], [0x0f, 0xf0], 32)),
    png,
  ].map((bytes) => new MemoryStream(bytes));
  const provider = new HtmlImageProvider();
  for (const [place, stream] of streams.entries()) {
    await provider.prepareAsync(stream);
    show(stage, read(stage, stream), 40 * place);
  }
  const readable = provider.readPixels(provider.decodeEx(streams.at(-1)!, new ImageOption()))!;
  return [readable.getPixel(6, 0), readable.getPixel(7, 0)];
}

const read = ({ platform }: Stage, stream: Stream, options?: ImageOption) =>
  new TextureReader().createTextureFromStream(stream, new HtmlImageProvider(), platform, 'file', options);
const blankCanvas = (width: number, height: number) =>
  Object.assign(document.createElement('canvas'), { width, height });

/** Red whose lower half is clear, over blue. */
export function alphaPlane(stage: Stage) {
  const block = (red: number) => repeated([red, 0, 0, 0, 0, 0, 0, 0], 2);
  const planes = [
    ktx(36196, 8, [[...block(255), ...block(255)]]),
    ktx(36196, 8, [[...block(255), ...block(0)]]),
  ] as const;
  const blue = stage.paint(8, 8, (pen) => Object.assign(pen, { fillStyle: '#00f' }).fillRect(0, 0, 8, 8));
  show(stage, blue, 0);
  show(stage, read(stage, new StreamWithAlphaPlane(...planes)), 0);
}

/** A canvas stretched, and raw pixels fitted into a box; gives the sizes of their textures. */
export function resized(stage: Stage) {
  const pen = blankCanvas(8, 8).getContext('2d', { willReadFrequently: true })!;
  twoHalves(pen);
  const box = { width: 40, height: 16 };
  const textures = [
    read(stage, new ResourceStream(pen.canvas), new ImageOption(ScaleOption.Resize, box)),
    read(
      stage,
      new ResourceStream(pen.getImageData(0, 0, 8, 8)),
      new ImageOption(ScaleOption.Resize | ScaleOption.KeepAspectRatio, box),
    ),
  ];
  for (const [place, texture] of textures.entries()) show(stage, texture, 40 * place);
  return textures.map((texture) => [texture?.width, texture?.height]);
}

/** Tells for each whether it has become a texture. */
export function impossibleTextures(stage: Stage) {
  const tooWide = new ResourceStream(blankCanvas(stage.device.info.maxTextureSize + 1, 1));
  const partBlocks = new MemoryStream(dds('DXT1', 6, 6, repeated([0], 32)));
  return [tooWide, partBlocks].map((stream) => read(stage, stream) !== undefined);
}

export function renderTarget(stage: Stage) {
  const source = Object.assign(new RenderTargetRendererNode(stage.game), { boundingRect: new Rectangle(0, 0, 32, 32) });
  source.addChild(show(stage, stage.paint(8, 8, twoHalves), 0));
  stage.game.root.addChild(source);
  const consumer = show(stage, undefined, 40);
  source.renderer.textureReady.add((texture) => (consumer.texture = texture), consumer);
}

export function scrolledArea(stage: Stage) {
  const area = new ScrollAreaNode(stage.game, { width: 128, height: 128 });
  area.viewportSize = { width: 32, height: 32 };
  area.addContent(show(stage, stage.paint(8, 8, twoHalves), 0, 128));
  area.contentOffset = { x: 20, y: 48 };
  area.transformModel.x = 40;
  stage.game.root.addChild(area);
}
