import { playable } from '#standin/features';

export default playable({
  name: 'Buy coins',
  where:
    '"Buy coins" in the top panel, which then opens the classic page in place of the coin store. The cashier takes no real money.',
  way: [
    'TopPanel.buyCoinsBtn',
    { press: 'BuyLine.iconsBtn', index: 5 },
    { see: 'GiftsTooltip' },
    'BuyCoinsPopup.tooltipArea',
    'BuyCoinsPopup.closeBtn',
  ],
  switches: [],
  isOff: true,
  rivals: 'coin page',
});
