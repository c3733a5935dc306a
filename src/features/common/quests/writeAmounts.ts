import type { NodeKinds } from '#engine/nodes/nodeKinds';
import { TypeExtensions } from '#engine/text/TypeExtensions';

export type AmountNodes = Readonly<Record<'amountGained' | 'amountRequired' | 'amountPercent', NodeKinds['text']>>;

/** Small targets are counted, large ones shown in percent. Returns the state that the texts need. */
export function writeAmounts(nodes: AmountNodes, achieved: number, required: number, percent: number) {
  nodes.amountGained.text = TypeExtensions.toShortenedStringFloat(achieved);
  nodes.amountRequired.text = TypeExtensions.toShortenedStringFloat(required);
  nodes.amountPercent.text = String(percent);
  return required <= 100 ? 'Quantity' : 'Percent';
}
