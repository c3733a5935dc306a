// Writes the XML files of mini-games. docs/bonus-games.md tells what their elements mean.

type Attributes = Readonly<Record<string, string | number | undefined>>;

export function tag(name: string, attributes: Attributes, ...children: string[]) {
  const given = Object.entries(attributes).filter(([, value]) => value !== undefined);
  const start = [name, ...given.map(([key, value]) => `${key}="${value}"`)].join(' ');
  return children.length ? `<${start}>\n${children.join('\n')}\n</${name}>` : `<${start}/>`;
}

// The steps of a state.
export const post = (elementId: string, state: string) => tag('data', { elementId, state });
export const write = (elementId: string, value: string) =>
  tag('data', { type: 'componentAction', elementId, value, format: '#,0' });
export const run = (name: string) => tag('data', { type: 'dynamicAction', name });
export const wait = (duration: number | string) => tag('data', { type: 'emptyAction', duration });
export const count = (elementId: string, endValue: string, duration: number | string) =>
  tag('data', { type: 'counterAction', elementId, endValue, duration });

/** The groups of a state. The steps of a group run side by side, and the next group waits for the first of them. */
export type Groups = readonly (readonly string[])[];

export const buttons = (value: string, count: number, first?: number) =>
  tag('element', { type: 'buttonSet', value, count, first });

/** `states` has the groups for each kind of message, by names such as "initRound" and "win". */
export function round(
  scene: string,
  elements: readonly string[],
  states: Readonly<Record<string, Groups>>,
  attributes: Attributes = {},
) {
  const linked = Object.entries(states).map(([Name, groups]) =>
    tag('linkedState', { Name }, ...groups.map((steps) => tag('paralleldata', {}, ...steps))),
  );
  return tag('round', { scene: `bonus/${scene}.object`, ...attributes }, ...elements, tag('execute', {}, ...linked));
}

/** It leads to the next round by itself. */
export const intro = round('common/intro', [], { initRound: [[wait(1400)]] }, { jump: 'count', jumpValue: 1 });

/** `terms` says what the numbers of the formula are. */
export const result = (total = '{TotalWinResult}', terms = 'Prize x bet') =>
  round(
    'common/result',
    [],
    { initRound: [[count('total_win', total, 800), write('formula', `${terms}: {FinishFormula}`)]] },
    { type: 'popup', jump: 'finishGame', closeButton: 'collectBtn' },
  );

export const game = (name: string, ...rounds: string[]) => `<?xml version="1.0"?>\n${tag('game', { name }, ...rounds)}`;

// What most boards do. Their items are called "item_0" and so on.
export const itemButtons = (count: number) => [buttons('item_{0}.btn', count)];
export const showPicks = write('picks_left', '{picksLeft}');
export const showItems = (indexes: string, states: string, values: string, item = 'item_') => [
  post(`${item}{${indexes}}`, states),
  write(`${item}{${indexes}}.value`, values),
];
export const revealItem = showItems('SelectedIndex', '{SelectedState}', '{SelectedValue}');
export const dimItems = showItems('NotSelectedIndexes', '{NotSelectedStates}', '{NotSelectedValues}');
/** Lets the player look at the board before the result covers it. */
export const pause = [wait(1500)];
export const showWin = write('win_text', '{totalWin}');
