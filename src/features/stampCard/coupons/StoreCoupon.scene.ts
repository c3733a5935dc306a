import { button, label, row, scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const storeCoupon = scene({
  path: 'NewStore/StoreCoupon/coupon.object',
  size: [330, 40],
  nodes: {
    couponStates: states(['Hide', 'Available', 'Applied'], {
      line: row(
        { look: 'pill', tint: 'night', size: [330, 40], gap: 4, padding: 0 },
        {
          ticket: thing('ticket', 28),
          couponText: text('x2 coins at $4.99', { size: [134, 22], fontSize: 16, color: 'gold' }),
          timeText: text('23h 59m', { size: [62, 20], fontSize: 14 }),
          action: row(
            { size: [80, 34], padding: 0 },
            {
              applyBtn: button().with({
                tint: 'go',
                size: [80, 34],
                fontSize: 17,
                pin: 'center',
                shownIn: ['Available'],
              }),
              applied: label('Applied', { size: [76, 22], color: 'go', pin: 'center', shownIn: ['Applied'] }),
            },
          ),
        },
      ),
    }),
  },
});
