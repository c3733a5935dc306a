import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { RenderContext } from '#engine/graphics/RenderContext';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { anticipatedIcon, calledIcon, callingIcon, overlayDuration } from './FeatureOverlay.scene';

/** Draws icons of the icon model over the reels. */
export class FeatureIconsNode extends kit.SharedNodeDrawer {
  readonly drawableIcons: kit.IconPosition[] = [];

  override draw(context: RenderContext) {
    for (const { icon, position } of this.drawableIcons) {
      if (!icon) continue;
      icon.transformModel.position = position;
      this.drawShared(icon, context);
    }
  }
}

export class IconFeatureOverlay {
  constructor(
    private readonly soundsScene: ContainerNode,
    private readonly iconModel: kit.IIconModel,
    private readonly reelConfig: Pick<kit.IReelsConfig, 'symbolSize'>,
  ) {}

  createIconInfo(id: number, reel: number, line: number, animated = false) {
    const icon = this.iconModel.icon(id, animated);
    return Object.assign(new kit.IconPosition(), { id, icon, position: this.positionOnReel(reel, line) });
  }

  setAnimState(iconId: number, state: string) {
    const animated = this.iconModel.icon(iconId, true)?.children[0];
    if (animated instanceof ControlNode) animated.postStateMachineEvent(state);
  }

  positionOnReel(reel: number, line: number) {
    const { x, y } = this.reelConfig.symbolSize;
    return new Vector2D(x * reel, y * line);
  }

  playLandingForIcon(iconId: number) {
    this.soundsScene.findById(`icon_landing_${iconId}_sound`)?.extractSound()?.play();
  }
}

abstract class FeatureOverlayOfIcon extends IconFeatureOverlay {
  protected abstract readonly iconId: number;
  protected abstract readonly state: string;

  constructor(
    soundsScene: ContainerNode,
    iconModel: kit.IIconModel,
    reelConfig: Pick<kit.IReelsConfig, 'symbolSize'>,
    private readonly iconsNode: Pick<FeatureIconsNode, 'drawableIcons'>,
    protected readonly responseProvider: kit.IResponseProvider,
  ) {
    super(soundsScene, iconModel, reelConfig);
  }

  /** Returns the step that draws the icons and starts their animation. */
  showFeature(): AbstractAction {
    return new FuncIntervalAction(() => {
      this.setAnimState(this.iconId, 'default');
      this.setIconsOnPositions();
      this.setAnimState(this.iconId, this.state);
      this.playLandingForIcon(this.iconId);
    });
  }

  hideFeature() {
    this.setAnimState(this.iconId, 'default');
    this.iconsNode.drawableIcons.length = 0;
  }

  setIconsOnPositions() {
    for (const { reel, line } of this.getPositions()) {
      this.iconsNode.drawableIcons.push(this.createIconInfo(this.iconId, reel, line, true));
    }
  }

  abstract getPositions(): kit.IconIndex[];
}

/** Draws the called icon wherever the calling one has landed on the top line. */
export class TopLineFeatureIconOverlay extends FeatureOverlayOfIcon {
  protected readonly iconId = calledIcon;
  protected readonly state = 'show';

  getPositions() {
    return kit.ReelsMatrixTools.find(this.responseProvider.current.viewReels, [callingIcon]).filter(
      ({ line }) => !line,
    );
  }
}

export class AnticipationIconOverlay extends FeatureOverlayOfIcon {
  protected readonly iconId = anticipatedIcon;
  protected readonly state = 'anticipation';

  getPositions() {
    return kit.ReelsMatrixTools.find(this.responseProvider.current.viewReels, [anticipatedIcon]);
  }
}

/** Plays an overlay after each spin that has icons for it. */
abstract class OverlayComponentBase extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  protected abstract readonly overlayType: typeof TopLineFeatureIconOverlay | typeof AnticipationIconOverlay;
  private readonly responses = inject(kit.IResponseProvider);
  private overlay!: FeatureOverlayOfIcon;

  override initialize() {
    const { game, slotScene, soundsScene, reelEngine } = this.machineEnvironment;
    const iconsNode = new FeatureIconsNode(game);
    kit.requiredNode(slotScene, ContainerNode, 'feature_icons').addChild(iconsNode);
    const { iconModel, reelConfig } = reelEngine;
    this.overlay = new this.overlayType(soundsScene, iconModel, reelConfig, iconsNode, this.responses);
  }

  async run(token: CancellationToken) {
    if (!this.overlay.getPositions().length) return;
    const steps = new SequenceInterval([this.overlay.showFeature(), new DelayAction(overlayDuration)]);
    try {
      await ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, steps, token);
    } finally {
      this.overlay.hideFeature();
    }
  }
}

export class AnticipationOverlayComponent extends OverlayComponentBase {
  protected readonly overlayType = AnticipationIconOverlay;
}
/** The called icons stay on the reels, and take part in the wins. */
export class TopLineOverlayComponent extends OverlayComponentBase {
  protected readonly overlayType = TopLineFeatureIconOverlay;

  override initialize() {
    super.initialize();
    this.settle();
  }

  override async run(token: CancellationToken) {
    await super.run(token);
    this.settle();
  }

  private settle() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }
}
