import { box, button, column, label, picture, row, scene, series, states, text } from '#engine/scene/contract';
import { bare, thing, turningRays } from '#engine/scene/pieces';

const inPass = { shownIn: ['Hook', 'Pass'] };

/** The prizes of a milestone, with the offer of the pass below them. */
export const petRewardPopup = scene({
  path: 'PetCommon/RewardPopup/popupCongrats.object',
  root: 'popup',
  title: 'Yummy!',
  max: 2,
  nodes: {
    coinsAnimationHolder: bare(60, 60, { pin: 'top', at: [0, 120], overlaps: true }),
    body: column(
      { gap: 8, size: [600, 'fit'] },
      {
        gift: box(
          { size: [600, 96] },
          { rays: turningRays(180, { pin: 'center' }), backgroundHolder: bare(92, 92, { pin: 'center' }) },
        ),
        basicStates: states(['One', 'Two', 'Many', 'Hide'], {
          basicPlaceholder: bare(400, 112, { pin: 'center', shownIn: ['One'] }),
          basicPairRow: row(
            { size: [400, 112], gap: 8, pin: 'center', shownIn: ['Two'] },
            { basicPair: series('basicPair_{0}', 2, bare(118, 110)) },
          ),
          basicRow: row(
            { size: [400, 112], gap: 8, pin: 'center', shownIn: ['Many'] },
            { basicReward: series('basicReward_{0}', 3, bare(118, 110)) },
          ),
        }).with({ size: [600, 112], flow: 'stack' }),
        balls: states(['Hide', 'Show'], {
          count: row(
            { gap: 4, size: [300, 32] },
            {
              ball: thing('soccer ball', 28),
              ballsCollectNumberTxt: text('+1', { size: [50, 28], fontSize: 22, color: 'gold' }),
              words: label('for the cave', { size: [130, 28], fontSize: 18 }),
            },
          ),
        }).with({ size: [300, 32] }),
        hookStates: states(['Chat', 'Hook', 'Pass'], {
          bubbleChatStates: states(['Thanks', 'OnlyDefault'], {
            thanks: row(
              { gap: 10, size: [600, 84], shownIn: ['Thanks'] },
              {
                pet: thing('dog face', 72, { motion: 'float' }),
                words: label('Mmh, that was good! What is next?', { look: 'panel', size: [380, 60], fontSize: 20 }),
              },
            ),
            more: row(
              { gap: 10, size: [600, 84], shownIn: ['OnlyDefault'] },
              {
                pet: thing('dog face', 72, { motion: 'float' }),
                words: label('All of this is yours!', { look: 'panel', size: [380, 60], fontSize: 20 }),
              },
            ),
          }).with({ size: [600, 120], flow: 'stack', shownIn: ['Chat'] }),
          strip: picture('panel', { size: [600, 124], pin: 'center', tint: 'raised', ...inPass }),
          passRow: row(
            { gap: 8, size: [590, 120], pin: 'center', ...inPass },
            {
              ofPass: column(
                { gap: 2, size: [370, 116] },
                {
                  says: box(
                    { size: [366, 24], flow: 'stack' },
                    {
                      inAll: label('With the Pet Pass you get, in all:', {
                        size: [366, 24],
                        fontSize: 19,
                        shownIn: ['Hook'],
                      }),
                      more: label('Your Pet Pass adds:', { size: [366, 24], fontSize: 19, shownIn: ['Pass'] }),
                    },
                  ),
                  prizesOfPass: row(
                    { gap: 8, size: [366, 88] },
                    {
                      ticket: thing('admission tickets', 58),
                      sweetPassStates: states(['One', 'Many'], {
                        sweetPassPlaceholder: bare(120, 88, { pin: 'center', shownIn: ['One'] }),
                        sweetPassRow: row(
                          { size: [290, 88], gap: 4, pin: 'center', shownIn: ['Many'] },
                          {
                            /** The free prizes once more, then those of the pass. */
                            passReward: series('passReward_{0}', 4, bare(68, 84)),
                          },
                        ),
                      }).with({ size: [290, 88], flow: 'stack' }),
                    },
                  ),
                },
              ),
              offer: column(
                { gap: 1, size: [200, 120], shownIn: ['Hook'] },
                {
                  upgradeBtn: button('Up', 'Dis').with({ size: [190, 44], tint: 'gold', label: 'Get the Pet Pass' }),
                  cost: row(
                    { gap: 4, size: [196, 72] },
                    {
                      price: column(
                        { gap: 2, size: [76, 56] },
                        {
                          priceText: text('$4.99', { size: [76, 26], fontSize: 22, color: 'gold' }),
                          ballsUpgradeNumberTxt: text('', { size: [76, 24], fontSize: 18 }),
                        },
                      ),
                      benefitsHolder: bare(114, 72),
                    },
                  ),
                },
              ),
            },
          ),
        }).with({ size: [600, 124], flow: 'stack' }),
        collectBtn: button('Up', 'Dis').with({ size: [240, 58], fontSize: 28, tint: 'go' }),
      },
    ),
  },
});
