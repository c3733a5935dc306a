import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { IIconModel } from '../../reels/icons/IIconModel';
import { requiredNode } from '../requiredNode';

/** The texts of the still icon and of the animated one. */
const textsOf = (iconModel: IIconModel, iconId: number, textId: string) =>
  [false, true].flatMap((animated) => iconModel.icon(iconId, animated, 0)?.findAllById(TextRendererNode, textId) ?? []);

export class CashIconAmountTexts {
  private texts: TextRendererNode[] = [];

  register(iconModel: IIconModel, iconId: number) {
    this.texts.push(...textsOf(iconModel, iconId, 'amount'));
  }

  unRegister() {
    this.texts = [];
  }

  setValue(amount: number) {
    for (const node of this.texts) node.text = `$${TypeExtensions.toCommaSeparatedStringFloat(amount)}`;
  }
}

export class BingoFlyValueTexts {
  private readonly texts: TextRendererNode[] = [];

  registerIcon(iconModel: IIconModel, iconId: number, scene: ContainerNode) {
    const flying = requiredNode(requiredNode(scene, ContainerNode, 'bingo_fly_object'), TextRendererNode, 'value_txt');
    this.texts.push(...textsOf(iconModel, iconId, 'value_txt'), flying);
  }

  updateText(value: number) {
    for (const node of this.texts) node.text = String(value);
  }
}
