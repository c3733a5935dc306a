import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { DataViewBinding } from '#app/ui/lists/DataViewBinding';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import { TextBlockRenderer } from '#engine/text/renderers/TextBlockRenderer';
import { chatTextOf } from './chatText';
import { chatLayout, vipBoxManagerMessage, vipBoxNotDeliveredMessage, vipBoxUserMessage } from './VipBoxChat.scene';

export abstract class VipBoxMessageBaseItemModel {
  constructor(
    readonly id: string,
    readonly text: string,
    readonly rowWidth: number,
  ) {}
}
export class VipBoxMessageManagerItemModel extends VipBoxMessageBaseItemModel {}
export class VipBoxMessageUserItemModel extends VipBoxMessageBaseItemModel {}
export class VipBoxMessageUserNotDeliveredItemModel extends VipBoxMessageBaseItemModel {}

const { padding, gap, bubbleWidth } = chatLayout;
const noticeWidth = 128;

/** A message in a bubble that is as large as its text. */
export class VipBoxMessageRow extends ui(SceneUiControlBase, vipBoxManagerMessage) {
  protected readonly isOwn: boolean = false;

  showMessage({ text, rowWidth }: VipBoxMessageBaseItemModel) {
    const { bubble, messageText } = this.nodes;
    const { textRenderer } = messageText;
    if (textRenderer instanceof TextBlockRenderer) textRenderer.glyphBlockProvider.setParameter('bestFit', false);
    messageText.boundingRect = new Rectangle(0, 0, bubbleWidth - 2 * padding, 0);
    messageText.text = chatTextOf(text);
    const textWidth = Math.ceil(textRenderer.textBounds.width);
    const textHeight = Math.ceil(textRenderer.textBounds.height);
    messageText.boundingRect = new Rectangle(0, 0, bubbleWidth - 2 * padding, textHeight);

    const width = Math.min(bubbleWidth, textWidth + 2 * padding);
    const left = this.isOwn ? rowWidth - width : 0;
    bubble.boundingRect = new Rectangle(0, 0, width, textHeight + 2 * padding);
    bubble.transformModel.x = left;
    messageText.transformModel.setPosition(left + padding, padding);
    this.rootNode.boundingRect = new Rectangle(0, 0, rowWidth, textHeight + 2 * padding + gap);
    return left;
  }
}
export class VipBoxManagerMessageRow extends VipBoxMessageRow {}
export class VipBoxUserMessageRow extends ui(VipBoxMessageRow, vipBoxUserMessage) {
  protected override readonly isOwn = true;
}
export class VipBoxNotDeliveredMessageRow extends ui(VipBoxMessageRow, vipBoxNotDeliveredMessage) {
  protected override readonly isOwn = true;

  override showMessage(model: VipBoxMessageBaseItemModel) {
    const left = super.showMessage(model);
    this.nodes.notice.transformModel.x = left - noticeWidth;
    return left;
  }
}

export class VipBoxMessageBinding extends DataViewBinding<VipBoxMessageBaseItemModel, VipBoxMessageRow> {
  protected createSceneItem(model: VipBoxMessageBaseItemModel) {
    if (model instanceof VipBoxMessageManagerItemModel) {
      return this.controls.createAndInitialize(VipBoxManagerMessageRow);
    }
    if (model instanceof VipBoxMessageUserItemModel) return this.controls.createAndInitialize(VipBoxUserMessageRow);
    return this.controls.createAndInitialize(VipBoxNotDeliveredMessageRow);
  }

  protected setDataOverride(row: VipBoxMessageRow, model: VipBoxMessageBaseItemModel) {
    row.showMessage(model);
  }
}
