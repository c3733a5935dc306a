import { waitForAsync } from '#core/signals/waitFor';
import { ColorTools } from '#engine/graphics/math/ColorTools';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { RasterizerNode } from '#engine/nodes/models/RasterizerNode';
import { RenderStatesNode } from '#engine/nodes/models/RenderStatesNode';
import { NinePatchFrame, SpriteFrame } from '#engine/nodes/sprites/SpriteFrame';
import { SpriteNode } from '#engine/nodes/sprites/SpriteNode';
import { TextureMaskNode } from '#engine/nodes/sprites/TextureMaskNode';
import { TextureSheet } from '#engine/nodes/sprites/TextureSheet';
import { BitmapTextNode } from '#engine/nodes/text/BitmapTextNode';
import { HtmlPlatform } from '#engine/platform/web/HtmlPlatform';
import { DisposableExtension } from '#engine/resources/DisposableExtension';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { interpolateProperty } from '#engine/scene/actions/interpolationTables';
import { RepeatInterval } from '#engine/scene/actions/repeatActions';
import { Game } from '#engine/scene/Game';
import { ManualFramePulse } from '#engine/scene/ManualFramePulse';
import { BitmapGlyphMap } from '#engine/text/BitmapGlyphMap';
import { Glyph, GlyphMatrix } from '#engine/text/glyphs';
import { font, fontSheet, panelBorder, panelSheet, perSheet, type Sheet } from './art';
import { Contender } from './Contender';
import { frameLength, type Motion, type SceneKit } from './SceneKit';

/** As a content manager would, so that it outlives the scenes that show it. */
function hold<T extends TextureSheet | BitmapGlyphMap>(resource: T) {
  DisposableExtension.addReference(resource);
  return resource;
}

function add<T extends AbstractNode>(parent: AbstractNode, child: T) {
  (parent as ContainerNode).addChild(child);
  return child;
}

class OurKit implements SceneKit<AbstractNode> {
  readonly canvas;
  readonly gl;
  /** Beaten by hand, so that a frame can also be played without its drawing. */
  private pulse = new ManualFramePulse();
  private frameId = 0;
  private readonly sheetOf = perSheet((sheet) => this.createSheet(sheet));
  private readonly glyphMap;

  constructor(
    private readonly game: Game,
    { gameView }: HtmlPlatform,
  ) {
    this.canvas = gameView.canvas;
    this.gl = gameView.context;
    this.glyphMap = this.createGlyphMap();
  }

  newScene() {
    this.pulse = new ManualFramePulse();
    this.game.root.removeAllChildren();
    return add(this.game.root, new ContainerNode(this.game));
  }

  group(parent: AbstractNode) {
    return add(parent, new ControlNode(this.game));
  }

  glowingGroup(parent: AbstractNode) {
    const group = add(parent, new RenderStatesNode(this.game));
    group.renderStates.blendState = this.game.renderSupport.blendStatesManager.additiveBlend;
    return group;
  }

  maskedGroup(parent: AbstractNode, mask: Sheet) {
    const group = add(parent, new TextureMaskNode(this.game));
    group.texture = this.sheetOf(mask).texture;
    return group;
  }

  scrollingGroup(parent: AbstractNode, width: number, height: number) {
    const window = add(parent, new RasterizerNode(this.game));
    window.rasterizerModel.scissor = new Rectangle(0, 0, width, height);
    window.rasterizerModel.scissorEnable = true;
    return this.group(window);
  }

  sprite(parent: AbstractNode, sheet: Sheet, frame: number) {
    const sprite = add(parent, new SpriteNode(this.game));
    sprite.spriteRenderer.spriteFrameSheet = this.sheetOf(sheet);
    sprite.spriteRenderer.frame = frame;
    return sprite;
  }

  panel(parent: AbstractNode, width: number, height: number, rgb: number) {
    const panel = this.sprite(parent, panelSheet, 0);
    panel.boundingRect = new Rectangle(0, 0, width, height);
    panel.transformModel.color = ColorTools.fromRgb(rgb);
    return panel;
  }

  text(parent: AbstractNode, text: string) {
    const label = add(parent, new BitmapTextNode(this.game));
    label.textRenderer.glyphMap = this.glyphMap;
    label.text = text;
    return label;
  }

  move(node: AbstractNode, x: number, y: number) {
    node.transformModel.setPosition(x, y);
  }

  scale(node: AbstractNode, factor: number) {
    node.transformModel.setScale(factor);
  }

  turn(node: AbstractNode, degrees: number) {
    node.transformModel.angle = degrees;
  }

  fade(node: AbstractNode, opacity: number) {
    node.transformModel.opacity = opacity;
  }

  setPivot(node: AbstractNode, x: number, y: number) {
    node.transformModel.setOrigin(x, y);
  }

  hide(node: AbstractNode) {
    node.visible = false;
  }

  setFrame(sprite: SpriteNode, _sheet: Sheet, frame: number) {
    sprite.spriteRenderer.frame = frame;
  }

  setText(label: BitmapTextNode, text: string) {
    label.text = text;
  }

  /** With the actions that a scene package would give the node. */
  animate(node: AbstractNode, motion: Motion, duration: number) {
    const { position } = node.transformModel;
    const { name, ...change } = {
      move: { name: 'Position', valueType: 3, start: position, end: Vector2D.add(position, { x: 300, y: 200 }) },
      grow: { name: 'Scale', valueType: 3, start: Vector2D.ONE, end: new Vector2D(2, 2), timeFunctionType: 3 },
      turn: { name: 'Angle', valueType: 2, start: 0, end: 90, timeFunctionType: 6 },
    }[motion];
    const action = interpolateProperty(node, node.getPropertyMap().getPropertyHolder(name), { ...change, duration });
    new ActionActivator(this.pulse, new RepeatInterval(action)).start();
  }

  update() {
    this.pulse.pulsate(++this.frameId, frameLength);
    this.game.updatePasses.run(this.game.gameTime);
  }

  playFrame() {
    this.pulse.pulsate(++this.frameId, frameLength);
    this.game.gameView.beginFrame.emit();
    this.game.step(frameLength);
  }

  private createSheet(sheet: Sheet) {
    const texel = 1 / sheet.canvas.width;
    const centreSide = sheet.frameSize - 2 * panelBorder;
    const centre = new Rectangle(panelBorder, panelBorder, centreSide, centreSide);
    const frames = sheet.frames.map((frame) =>
      sheet === panelSheet
        ? new NinePatchFrame(frame, Vector2D.ZERO, frame, texel, texel, centre)
        : new SpriteFrame(frame, Vector2D.ZERO, frame, texel, texel),
    );
    return hold(new TextureSheet(this.game.graphicsDevice.createTextureFromSource(sheet.canvas), frames));
  }

  private createGlyphMap() {
    const texel = 1 / fontSheet.canvas.width;
    const glyphs = font.glyphs.map(({ id, x, y, width, height }) => {
      const record = { id, sourceX: x, sourceY: y, sourceWidth: width, sourceHeight: height, xAdvance: font.advance };
      return new Glyph(record, font.lineHeight, texel, texel);
    });
    const indexById = new Map(glyphs.map(({ id }, index) => [id, index]));
    const { texture } = this.sheetOf(fontSheet);
    return hold(new BitmapGlyphMap(texture, indexById, glyphs, new GlyphMatrix(), [], font.baseLine, font.lineHeight));
  }
}

export async function startAsync() {
  const platform = new HtmlPlatform(undefined, document.body.appendChild(document.createElement('canvas')));
  const game = new Game(platform);
  const ready = waitForAsync(game.graphicsDevice.deviceReady);
  platform.gameView.announceContext();
  await ready;
  return new Contender(new OurKit(game, platform));
}
