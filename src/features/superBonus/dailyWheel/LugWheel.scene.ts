import {
  box,
  button,
  checkBox,
  column,
  container,
  picture,
  row,
  scene,
  sound,
  states,
  text,
} from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';

const figure = text('0', { size: [110, 30], fontSize: 22, color: 'gold' });

export const lugWheel = scene({
  path: 'DailyBonus/BonusWheel/scene.object',
  root: 'popup',
  title: 'Daily Bonus',
  nodes: {
    whole: row(
      { gap: 16 },
      {
        frame: box(
          { size: [380, 380] },
          {
            sectors: container({ face: picture({ of: 'machine wheel 12' }, { size: [380, 380] }) }).with({
              size: [380, 380],
              at: [0, 0],
            }),
            lug: thing('round pushpin', 48, { pin: 'top', at: [0, -14] }),
            spinButton: button('Up', 'Anim').with({ label: 'Spin', size: [100, 56], pin: 'center' }),
            arrow: states(['ArrowShow', 'ArrowHide'], {
              hand: thing('backhand index pointing up', 48, { shownIn: ['ArrowShow'], motion: 'float' }),
            }).with({ pin: 'center', at: [0, 56] }),
          },
        ),
        side: column(
          { gap: 8 },
          {
            multiplierBarState: states(['BarUp', 'BarDown'], { rocket: thing('rocket', 48, { shownIn: ['BarUp'] }) }),
            houseBonusBtn: states(['Default', 'HouseBonus'], {
              house: thing('house', 40, { shownIn: ['HouseBonus'] }),
            }),
            scoreBarStates: states(['Hide', 'ScoreBarUp', 'ScoreBarMultiplierUp'], {
              lines: column(
                { gap: 8 },
                {
                  daily: amount('coin', 'dailyText', figure),
                  friends: amount('wrapped gift', 'friendsText', figure),
                  house: amount('house', 'houseBonusText', figure),
                  multiplier: amount('rocket', 'multiplierText', figure),
                  total: amount('money bag', 'totalText', figure),
                  collectCheckBox: checkBox().with({ label: 'Collect' }),
                },
              ),
            }),
          },
        ),
      },
    ),
    soundLug: states(['Idle', 'OnSound'], { click: sound() }),
  },
});
