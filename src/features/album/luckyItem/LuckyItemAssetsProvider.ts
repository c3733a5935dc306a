import { LuckyItemTexts } from '../data/miniGameModels';

/** What the popup of a lucky item says. */
export class LuckyItemAssetsProvider {
  readonly texts = new LuckyItemTexts('Find a new card!', 'Not the one? Switch it!', 'Switch');
}
