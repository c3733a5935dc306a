import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { EndTouchEvent, type Event } from '#engine/nodes/events';
import { Animator } from '#engine/scene/actions/Animator';
import { formatComposite } from '#engine/text/numericPattern';
import {
  markSize,
  rightPictureOffset,
  spotTheDiffBullet,
  spotTheDiffFoundEffect,
  spotTheDiffFoundMark,
  spotTheDiffLook,
  spotTheDiffMainPage,
  spotTheDiffRedCross,
  spotTheDiffTrail,
} from '../SpotTheDiff.scene';

/** In milliseconds. Whoever holds a picture longer does not press it. */
const slowestPress = 2000;

export enum SpotTheDiffClickSource {
  Left,
  Right,
}

/** One of the two pictures. */
export interface SpotTheDiffImageHolderInfo {
  readonly holder: ContainerNode;
  /** What was found stands over the picture, also when the next picture takes its place. */
  readonly marks: ContainerNode;
  readonly clickSource: SpotTheDiffClickSource;
}

export class SpotTheDiffBulletUiControl extends ui(SceneUiControlBase, spotTheDiffBullet) {
  isChecked = false;

  setDifferenceIndex(index: number) {
    this.nodes.numberText.text = String(index);
  }

  setCheckedState() {
    this.bulletStates_Checked();
  }
}

export class SpotTheDiffFoundMarkUiControl extends ui(SceneUiControlBase, spotTheDiffFoundMark) {}
export class SpotTheDiffFoundEffectUiControl extends ui(SceneUiControlBase, spotTheDiffFoundEffect) {}
export class SpotTheDiffRedCrossUiControl extends ui(SceneUiControlBase, spotTheDiffRedCross) {}
export class SpotTheDiffLookUiControl extends ui(SceneUiControlBase, spotTheDiffLook) {}
export class SpotTheDiffTrailUiControl extends ui(SceneUiControlBase, spotTheDiffTrail) {
  private readonly animator = this.owns(new Animator(this.framePulse));

  /** Both points are those of its parent. */
  async runAnimationAsync(from: IPoint, to: IPoint, token: CancellationToken) {
    const place = (part: number) => {
      const x = from.x + (to.x - from.x) * part;
      const y = from.y + (to.y - from.y) * part - 60 * Math.sin(Math.PI * part);
      this.rootNode.transformModel.setPosition(x - markSize / 2, y - markSize / 2);
    };
    place(0);
    await this.animator.interpolateAsync(450, 0, 1, place, MathHelper.linearInterpolation, token);
  }
}

/** A wrong place costs time, so a thumb that only rests on the picture must not choose one. */
const isPress = ({ touch, origin }: EndTouchEvent) =>
  touch.time - origin.time < slowestPress &&
  Vector2D.distance(touch.location, origin.location) < ScrollAreaNode.defaultMoveThreshold;

/** Two pictures, the places that were found on them, and a bullet for each difference. */
export class SpotTheDiffMainPageUiControl extends ui(PopupV3Layout<boolean>, spotTheDiffMainPage, {
  onCloseClick: 'closeBtn',
}) {
  override defaultResult = false;
  override readonly coversScreen = true;
  /** A press on a picture, also a slow one, in the coordinates of its holder. */
  readonly onImageClick = new Signal<[point: IPoint, source: SpotTheDiffClickSource]>();
  readonly leftImageHolderInfo: SpotTheDiffImageHolderInfo = {
    holder: this.nodes.leftHolder,
    marks: this.nodes.leftMarksHolder,
    clickSource: SpotTheDiffClickSource.Left,
  };
  readonly rightImageHolderInfo: SpotTheDiffImageHolderInfo = {
    holder: this.nodes.rightHolder,
    marks: this.nodes.rightMarksHolder,
    clickSource: SpotTheDiffClickSource.Right,
  };
  readonly rightRedCrossXOffset = rightPictureOffset;
  private readonly levelPattern = this.nodes.levelText.text;
  private readonly nextPattern = this.nodes.nextText.text;

  override initializeComponents() {
    super.initializeComponents();
    const { leftFakeBtn, rightFakeBtn } = this.nodes;
    leftFakeBtn.touchEvent.add((_node, event) => this.processUserClick(event, this.leftImageHolderInfo), this);
    rightFakeBtn.touchEvent.add((_node, event) => this.processUserClick(event, this.rightImageHolderInfo), this);
  }

  showLevel(number: number, count: number) {
    this.nodes.levelText.text = formatComposite(this.levelPattern, number, count);
    this.nodes.nextText.text = formatComposite(this.nextPattern, number);
  }

  async showCongratsAsync(text: string, token: CancellationToken) {
    this.nodes.congratsText.text = text;
    await this.congrats_Show_Async(token);
  }

  protected override onDisposing() {
    this.onImageClick.clear();
    super.onDisposing();
  }

  private processUserClick(event: Event, { holder, clickSource }: SpotTheDiffImageHolderInfo) {
    if (!(event instanceof EndTouchEvent) || !isPress(event)) return;
    this.onImageClick.emit(holder.calculateWorldToLocal(event.origin.location), clickSource);
  }
}
