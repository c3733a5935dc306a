import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { IAspectRatioMinimumSizeSupport } from '../../ui/behaviors/behaviorSupports';
import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { LobbyUiControl } from '../LobbyUiControl';
import type { SharedRoomValue } from './itemModels';
import { hlrJackpotHolder, separator, sharedRoomJackpot, sharedRoomProgress } from './Items.scene';

export class LobbySeparatorUiControl extends ui(LobbyUiControl, separator) {
  readonly container = this.rootNode;
}

export class HlrJackpotHolderUiControl extends ui(SceneUiControlBase, hlrJackpotHolder) {
  readonly holder = this.nodes.holder;
}

/** The bounds layout elements of its scene shrink only on narrow screens. */
export abstract class AspectRatioLayoutUiControl extends SceneUiControlBase implements IAspectRatioMinimumSizeSupport {
  readonly supportsAspectRatioMinimumSize = true;
}

/** Shows what the machines of an inline room share, once somebody has told it. */
export abstract class SharedRoomElementUiControl extends SceneUiControlBase {
  follow(shared: SharedRoomValue) {
    this.owns(shared.changed.add(this.update, this));
    this.update(shared.value);
  }

  private update(value: number) {
    this.rootNode.visible = value > 0;
    this.show(value);
  }

  protected abstract show(value: number): void;
}
export class SharedRoomJackpotUiControl extends ui(SharedRoomElementUiControl, sharedRoomJackpot) {
  protected show(amount: number) {
    this.nodes.amount.text = TypeExtensions.toCommaSeparatedString(amount);
  }
}
export class SharedRoomProgressUiControl extends ui(SharedRoomElementUiControl, sharedRoomProgress) {
  protected show(progress: number) {
    this.nodes.bar.numeric.value = progress;
  }
}
