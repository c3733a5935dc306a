import {
  button,
  column,
  label,
  picture,
  progress,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { clockNodes } from '../../common/scene/clockNodes';
import { toasterSize, widgetScene } from '../../common/sidebar/widgetScene';

export const vurevidWidgetSize = [80, 78] as const;
const foot = { pin: 'bottom', at: [0, 22] } as const;
const word = (words: string, state: string) =>
  label(words, { size: [76, 22], fontSize: 17, color: 'gold', ...foot, shownIn: [state], motion: 'pulse' });

/** What both generations show in their widget. It also shows in the lobby, with what the player has scored. */
const content = (path: string, of: string) =>
  scene({
    path,
    max: 2,
    size: vurevidWidgetSize,
    nodes: {
      logoStates: timed(
        { Rest: 0, Intro: 400 },
        {
          nodes: {
            logoMahine: states(['ShowBadgeDefault', 'ShowBadge'], {
              badgeHolder: bare(42, 42, { pin: 'center', shownIn: ['ShowBadge'] }),
              defaultBadge: thing(of, 42, { pin: 'center', shownIn: ['ShowBadgeDefault'] }),
            }).with({ size: [42, 42], pin: 'center' }),
            stars: sparks({ size: [70, 42], pin: 'center', shownIn: ['Intro'] }),
          },
        },
      ).with({ size: [70, 42], pin: 'top', briefly: ['Intro'] }),
      panelStates: states(['Progress', 'Rank', 'Join', 'Claim', 'Ended'], {
        bar: progress({ size: [70, 14], tint: 'gold', ...foot, shownIn: ['Progress'] }),
        progressText: text('{0}/{1}', { size: [70, 14], fontSize: 12, ...foot, shownIn: ['Progress'] }),
        rankStates: timed(
          { Default: 0, Intro: 400, Up: 500, Down: 500 },
          {
            nodes: {
              rankText: text('2nd', {
                size: [70, 22],
                fontSize: 19,
                color: 'gold',
                pin: 'center',
                motion: 'pulse',
                movesIn: ['Intro', 'Up'],
              }),
              up: thing('up arrow', 18, { pin: 'left', shownIn: ['Up'] }),
              down: thing('down arrow', 18, { pin: 'left', shownIn: ['Down'] }),
            },
          },
        ).with({ size: [70, 22], pin: 'bottom', at: [0, 18], shownIn: ['Rank'], briefly: ['Up', 'Down', 'Intro'] }),
        join: word('JOIN', 'Join'),
        claim: word('CLAIM', 'Claim'),
        over: word('OVER', 'Ended'),
      }).with({ size: vurevidWidgetSize, pin: 'center' }),
      timerStates: states(['Hide', 'Show'], {
        time: row({ size: [76, 18], pin: 'center', gap: 0, padding: 0 }, clockNodes(13, [20, 16])),
      }).with({ size: [76, 18], pin: 'bottom', at: [0, 2] }),
      animSKU: timed(
        { Hide: 0, Show: 900, Outro: 300 },
        {
          nodes: {
            ground: picture('pill', { size: [78, 34], pin: 'center', shownIn: ['Show'] }),
            valueSKU: text('+12', { size: [74, 30], fontSize: 22, color: 'gold', pin: 'center', shownIn: ['Show'] }),
            stars: sparks({ size: [80, 60], pin: 'center', shownIn: ['Show'] }),
          },
        },
      ).with({ size: [80, 60], pin: 'top', at: [0, 2], overlaps: true }),
    },
  });
export const vurevidWidgetContent = content('Vurevid/VurevidWidgetPopup/vurevid.object', 'chequered flag');
export const vurevid2WidgetContent = content('Vurevid2/VurevidWidgetPopup/vurevid.object', 'sailboat');

const frame = { widgetHolder: bare(...vurevidWidgetSize, { pin: 'center' }) };
export const vurevidWidget = widgetScene('WidgetSidebar/Widgets/vurevid.object', frame);
export const vurevidJointWidget = widgetScene('WidgetSidebar/Widgets/vurevidJoint.object', frame);

const news = {
  Info: 'compass',
  MissionStarted: 'chequered flag',
  MilestoneReached: 'treasure chest',
  FinalReached: 'gem stone',
  ThresholdPassed: 'wrapped gift',
  RankUp: 'chart increasing',
  RankDown: 'chart decreasing',
} as const;
const newsStates = Object.keys(news) as (keyof typeof news)[];

/** The card beside the widget, with one piece of news. */
const toaster = (path: string) =>
  scene({
    path,
    size: [toasterSize.width, toasterSize.height],
    nodes: {
      toasterAnim: timed(
        { Hide: 0, Show: 250 },
        {
          nodes: {
            card: column(
              { look: 'window', size: [toasterSize.width, 206], gap: 4, padding: 8, pin: 'top', shownIn: ['Show'] },
              {
                textStates: states(['Info', ...newsStates.slice(1), 'Social'] as [string, ...string[]], {
                  ...(Object.fromEntries(
                    newsStates.map((state) => [state, thing(news[state], 68, { pin: 'center', shownIn: [state] })]),
                  ) as {}),
                  avatarHolder: bare(64, 64, { pin: 'center', shownIn: ['Social'] }),
                }).with({ size: [72, 68] }),
                titleText: text('New mission!', { size: [238, 26], fontSize: 21, color: 'gold' }),
                messageText: text('Carry your team to the treasure', { size: [238, 42], fontSize: 16, lines: 2 }),
                choices: row(
                  { gap: 8 },
                  {
                    getBtn: button().with({ label: 'How?', size: [92, 44], fontSize: 19, tint: 'raised', padding: 0 }),
                    openBtn: button()
                      .with({ size: [132, 44], tint: 'go', padding: 0 })
                      .containing({ openText: text('My team', { size: [124, 30], fontSize: 20 }) }),
                  },
                ),
              },
            ),
          },
        },
      ).with({ size: [toasterSize.width, toasterSize.height] }),
    },
  });
export const vurevidJointToaster = toaster('Vurevid/VurevidWidgetPopup/toaster.object');
export const vurevid2Toaster = toaster('Vurevid2/VurevidWidgetPopup/toaster.object');
