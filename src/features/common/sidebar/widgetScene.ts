import { box, button, type NodeContracts, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/** The room that a widget has in the column, and that of its toaster. */
export const widgetSize = { width: 84, height: 84 } as const;
export const toasterSize = { width: 260, height: 220 } as const;

const face = [80, 78] as const;

/** Declares the scene of a widget: a button that holds `nodes`, with the badge and the states that all widgets have. */
export const widgetScene = <const N extends NodeContracts>(path: string, nodes: N, max = 1) =>
  scene({
    path,
    max,
    root: 'layoutElement',
    size: [widgetSize.width, widgetSize.height],
    flow: 'stack',
    nodes: {
      widgetStates: timed(
        { Hide: 0, Active: 250, Maintenance: 0 },
        {
          nodes: {
            widgetBtn: button()
              .with({ size: face, padding: 0, tint: 'raised', flow: 'stack', pin: 'center' })
              .containing(nodes),
            repairs: box(
              { look: 'dim', size: face, pin: 'center', flow: 'stack', shownIn: ['Maintenance'] },
              { tools: thing('hammer and wrench', 44) },
            ),
            notification: states(['Hide', 'Show'], {
              badge: box(
                { look: 'badge', tint: 'stop', size: [26, 26], padding: 0, flow: 'stack' },
                { notificationText: text('1', { fontSize: 15, size: [24, 20] }) },
              ),
            }).with({ size: [26, 26], pin: 'topRight' }),
          },
        },
      ).with({ size: [widgetSize.width, widgetSize.height], flow: 'stack' }),
    },
  });
