import { playable } from '#standin/features';

export default playable({
  name: 'Buy coins',
  where: '"Buy coins" in the top panel. The cashier takes no real money.',
  way: [
    'TopPanel.buyCoinsBtn',
    { press: 'BuyLine.iconsBtn', index: 5 },
    { see: 'GiftsTooltip' },
    'BuyCoinsPopup.tooltipArea',
    'BuyCoinsPopup.closeBtn',
  ],
  switches: [],
});
