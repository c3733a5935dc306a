import { checkBox, container, picture, scene, states, text } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

const whole = { size: ['fill', 'fill'], at: [0, 0] } as const;

export const secretStoreScreen = scene({
  path: 'SecretStore/screen.object',
  root: 'screen',
  nodes: {
    backdrop: picture('backdrop', whole),
    backgroundHolder: bare(140, 140, { pin: 'bottomLeft', at: [12, 24] }),
    rightSideBanner: bare(140, 140, { pin: 'bottomRight', at: [12, 24] }),
    name: picture({ words: 'Secret Store' }, { size: [170, 40], pin: 'topLeft', at: [8, 12] }),
    paymentPageHolder: container({}).with({ ...whole, look: 'none' }),
    personlOfferHolder: container({}).with({ ...whole, look: 'none' }),
    dealBtnState: states(['Hide', 'ShowBtn'], {
      dealButton: checkBox().with({ label: 'Deal', size: [130, 44], pin: 'top' }),
      dealTimer: text('00:00:00', { size: [130, 24], color: 'gold', pin: 'bottom' }),
    }).with({ size: [130, 72], pin: 'topLeft', at: [16, 64] }),
  },
});
