import { box, button, holder, row, scene, text } from '#engine/scene/contract';
import { amount, space } from '#engine/scene/pieces';
import { inboxLayout, tab } from '../popup/Inbox.scene';

const { width, listHeight } = inboxLayout;

export const inboxPanel = scene({
  path: 'UserCenter/Inbox/tabPanel.object',
  root: 'popup',
  title: 'My Gifts',
  nodes: {
    body: box(
      { size: [width, listHeight + 122] },
      {
        tabs: row(
          { size: [width - 14, 48], at: [0, 0], gap: 8 },
          {
            inboxBtn: tab('open mailbox with raised flag', 'Inbox'),
            giftsBtn: tab('wrapped gift', 'Gifts'),
            inviteBtn: tab('handshake', 'Invite'),
            gap: space,
            balance: amount('coin', 'balanceText', text('0', { size: [134, 30], fontSize: 18, color: 'gold' })),
          },
        ),
        contentHolder: holder(width, listHeight + 62).with({ at: [0, 60] }),
        coinsAnimationHolder: holder(40, 40).with({ pin: 'center' }),
      },
    ),
    closeBtn: button(),
  },
});
