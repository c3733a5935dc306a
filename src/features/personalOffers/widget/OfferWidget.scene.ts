import { text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { widgetScene } from '../../common/sidebar/widgetScene';

export const offerWidget = widgetScene(
  'WidgetSidebar/Widgets/personalOffer.object',
  {
    icon: thing('wrapped gift', 50, { pin: 'top', at: [0, 4], motion: 'pulse' }),
    timerText: text('00:00:00', { size: [74, 18], fontSize: 14, color: 'gold', pin: 'bottom', at: [0, 6] }),
  },
  3,
);
