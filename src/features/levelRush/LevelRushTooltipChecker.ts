import { shownOnce } from '#app/ui/walkthrough/shownOnce';

/** The challenge that was announced. */
export class LevelRushTooltipChecker extends shownOnce(
  'LevelRushCommunicationTooltipShown',
  'saveTooltipShown',
  'wasTooltipShown',
) {}
