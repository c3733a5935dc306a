import { expect, test } from 'vitest';
import { InstancedSpriteBatch } from './batch/InstancedSpriteBatch';
import { LayoutTypeRegistry, VezavDescriptionComparer } from './buffers/LayoutTypeRegistry';
import { SlotDescription } from './buffers/SlotDescription';
import { VertexElement } from './buffers/VertexElement';
import { DisplayMode, ScreenOrientation, ScreenOrientationTools } from './DisplayMode';
import { MultiMaskFlagsTools, RenderingApi, RenderingApiTools, ScaleOption, SurfaceFormat } from './enums';
import { ColorTools } from './math/ColorTools';
import { Rectangle } from './math/Rectangle';
import { PolylineMesh } from './meshes/PolylineMesh';
import { RenderSupport } from './RenderSupport';
import { DepthStencilDescription } from './states/DepthStencilDescription';
import { RasterizerContextDescription } from './states/RasterizerContextDescription';
import { ImageOption } from './textures/ImageOption';
import { LevelDescription } from './textures/LevelDescription';
import { MipmapArray } from './textures/MipmapArray';
import { Type2Bit } from './Type2Bit';
import { Type2Int } from './Type2Int';
import { GlGraphicsDevice } from './webgl/GlGraphicsDevice';
import { GlHelper } from './webgl/GlHelper';

const unknown = (value: number) => value as never;

test('equal descriptions share a state, and changing one later does not change the state', () => {
  const manager = new RenderSupport(new GlGraphicsDevice()).depthStencilStatesManager;
  expect(manager.getResource(DepthStencilDescription.DEPTH_LESS.clone())).toBe(manager.depthLess);
  const description = new DepthStencilDescription({ referenceValue: 5 });
  const state = manager.getResource(description);
  description.referenceValue = 6;
  expect(manager.getResource(description)).not.toBe(state);
});

test('a copy has rectangles of its own, which count in comparisons', () => {
  const description = new RasterizerContextDescription({ scissor: new Rectangle(1, 2, 3, 4) });
  const copy = description.clone();
  expect(copy.equals(description)).toBe(true);
  copy.scissor.x++;
  expect(copy.equals(description)).toBe(false);
});

test('the preferred format of an image option and the cutout of a display mode are not copied', () => {
  const option = Object.assign(new ImageOption(ScaleOption.Resize, { width: 2, height: 3 }), {
    prefferedFormat: SurfaceFormat.Alpha8,
  });
  expect([option.clone().equals(option), option.clone().prefferedFormat]).toEqual([true, SurfaceFormat.Unknown]);
  const mode = new DisplayMode(3, 2, ScreenOrientation.LandscapeLeft);
  mode.cutout.safeInsetTop = 30;
  expect([mode.clone().cutout.safeInsetTop, String(mode.clone())]).toEqual([
    0,
    'orientation = LandscapeLeft, w = 3, h = 2, size = 3x2',
  ]);
});

test('layouts with one hash keep different ids', () => {
  const registry = new LayoutTypeRegistry(new VezavDescriptionComparer());
  const idOf = (...offsets: number[]) =>
    registry.registerType([
      new SlotDescription(
        16,
        0,
        offsets.map((offset) => new VertexElement(offset)),
      ),
    ]);
  expect([idOf(0, 8), idOf(8, 0), idOf(0, 8), registry.lastFreeId]).toEqual([0, 1, 0, 2]);
});

test('an instance takes 60 bytes', () => {
  const { stride, elements } = InstancedSpriteBatch.createDescription().slots[1]!;
  expect([stride, elements.map(({ offset }) => offset)]).toEqual([60, [0, 16, 32, 40, 56]]);
});

test('mip levels halve down to one pixel', () => {
  const levels = LevelDescription.make(SurfaceFormat.Rgb888, 8, 2);
  expect(levels.map(({ width, height, pitch }) => [width, height, pitch])).toEqual([
    [8, 2, 24],
    [4, 1, 12],
    [2, 1, 6],
    [1, 1, 3],
  ]);
});

test.each([
  [0, 0],
  [1, 0],
  [2, 6],
  [3, 12],
])('a polyline of %i points has %i indices', (length, indices) => {
  const points = Array.from({ length }, () => ({ point: { x: 1, y: 1 }, color: ColorTools.WHITE }));
  const line = new PolylineMesh(points, Rectangle.EMPTY, ColorTools.WHITE, 4, true);
  expect([line.indicesCount, line.verticesCount]).toEqual([indices, (indices * 4) / 6]);
  expect(line.vertices.flatMap(({ x, y, u }) => [x, y, u])).not.toContain(NaN);
});

test('enumerations print and parse under their own spellings', () => {
  expect([MultiMaskFlagsTools.getName(4), MultiMaskFlagsTools.getName(85), RenderingApiTools.toString(5)]).toEqual([
    'ENABLE_MASK_2',
    'EnableAll',
    'Stage3D',
  ]);
  expect(RenderingApiTools.parse('WEB_GL')).toBe(RenderingApi.WebGL);
});

test.each([
  [3, 6408, 5121],
  [4, 6407, 33635],
  [11, 35840, 5121],
  [19, 34041, 34042],
  [24, 33779, 5121],
  [28, 36196, 5121],
  [42, 37821, 5121],
])('surface format %i is %i with pixels of type %i', (format, glFormat, pixelType) => {
  expect([GlHelper.format2Gl(format), GlHelper.pixelType2Gl(format)]).toEqual([glFormat, pixelType]);
});

test.each([
  ['lumerin.graphics.IGraphicsDevice.RenderingApi.getName: 7', () => RenderingApiTools.toString(unknown(7))],
  ['lumerin.platform.DisplayMode.ScreenOrientation.getName: 4', () => ScreenOrientationTools.getName(unknown(4))],
  ['lumerin.internal.opengl.GlHelper.blendFactor2Gl', () => GlHelper.blendFactor2Gl(unknown(10))],
  ['lumerin.internal.opengl.GlHelper.format2Gl get Argb4444', () => GlHelper.format2Gl(SurfaceFormat.Argb4444)],
  ['lumerin.internal.opengl.GlHelper.pixelType2Gl get 43', () => GlHelper.pixelType2Gl(unknown(43))],
  [
    'Arrays size must be equals descriptions.length=2, data.length=1',
    () => MipmapArray.create(LevelDescription.make(2, 2, 2), [[]]),
  ],
  ['bit type: Rectangle not registered', () => new Type2Bit().getBitType(Rectangle)],
  ['int type not registered', () => new Type2Int().getIntType(Rectangle)],
])('fails with "%s"', (message, action) => {
  expect(action).toThrow(message);
});
