import type { NodesOf } from '#app/ui/controls/ui';
import type { SceneContract } from '#engine/scene/contract';
import { formatComposite } from '#engine/text/numericPattern';
import type { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import type { goodsShelf } from './goodsShelf';

type ShelfNodes = NodesOf<SceneContract<{ shelf: ReturnType<typeof goodsShelf> }>>;

/** Writes amounts and prices onto a `goodsShelf`, and hides the cards that are left. */
export function showGoods(
  { offers, amountTexts, priceTexts }: Pick<ShelfNodes, 'offers' | 'amountTexts' | 'priceTexts'>,
  options: readonly { readonly amount: number; readonly cost: number }[],
  prices: ICurrencyRenderingStrategy,
) {
  for (const [place, offer] of offers.entries()) {
    const option = options[place];
    offer.postStateMachineEvent(option ? 'Show' : 'Hide');
    if (!option) continue;
    const words = amountTexts[place]!;
    words.text = formatComposite(words.text, option.amount);
    priceTexts[place]!.text = prices.renderPrice(option.cost);
  }
}
