import { Signal } from '#core/signals/Signal';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { LinearLayoutDirection, LinearLayoutGroupNode } from '#engine/nodes/layout/LinearLayoutGroupNode';
import type { Game } from '#engine/scene/Game';
import type { IUiControlFactory } from '../ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '../ui/controls/LayoutElementUiControl';
import { ui } from '../ui/controls/ui';
import { topPanelMenuButton } from './TopPanel.scene';

const spacing = 8;

export class TopPanelMenuButton extends ui(LayoutElementUiControl, topPanelMenuButton) {}

/** The column of the menu's buttons. It stretches the background over them. */
export class TopPanelMenuLayout extends LinearLayoutGroupNode {
  /** Raised before the button's own listeners. */
  readonly anyButtonClicked = new Signal();

  constructor(
    private readonly background: AbstractNode,
    game: Game,
    private readonly controls: IUiControlFactory,
  ) {
    super(game, LinearLayoutDirection.VERTICAL);
    this.verticalSpacing = spacing;
    this.transformModel.setPosition(spacing, spacing);
  }

  addButton(caption: string): TopPanelMenuButton {
    const item = this.controls.createAndInitialize(TopPanelMenuButton);
    item.nodes.caption.text = caption;
    item.nodes.menuItemBtn.clicked.add(() => this.anyButtonClicked.emit(), this);
    this.addLayoutElementAsChild(item);

    const { x, y, width, height } = this.background.boundingRect;
    const former = this.children.length > 1 ? height : spacing;
    this.background.boundingRect = { x, y, width, height: former + item.rootNode.boundingRect.height + spacing };
    return item;
  }
}
