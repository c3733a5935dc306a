import { putWidgetFirst } from '#framework/api/sidebar/SidebarWidgetsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { intoMachine, playable } from '#standin/features';
import { showPalace } from '../palace.standin';

export default playable({
  name: 'Palace find',
  level: 13,
  where:
    'The castle in the column at the right of any machine counts the stars. Now and then a spin wins something for the palace; press "Palace" to put it up.',
  way: [
    ...intoMachine,
    { see: 'PalaceWidget' },
    'PalaceWidget.widgetBtn',
    { spins: 1 },
    'PalaceToasterEnterButton.enterBtn',
    'PalaceSpecialItemPopup.putUpBtn',
    'PalaceMainScene.closeBtn',
  ],
  needs: ['Palace'],
  switches: [FeatureType.PalaceInProgress, FeatureType.PalaceWidget],
  show: (player) => {
    showPalace(player, { won: [] }); // Each thing is won once, and the open rooms have few.
    putWidgetFirst(player, SidebarWidgetType.Palace);
    player.setNextOutcome('palace item', true);
  },
});
