import { column, label, scene, text } from '#engine/scene/contract';
import { amount } from '#engine/scene/pieces';

export const halvernTooltip = scene({
  path: 'PaymentPage/Tooltips/halvern.object',
  nodes: {
    card: column(
      { look: 'panel', size: [280, 110] },
      {
        about: label('Loyalty credits'),
        credits: amount('crown', 'amountText', text('1,000')),
      },
    ),
  },
});
