/** What ids say about the kind of a node, and a player need not read. */
const jargon = /^(btn|button|states?|txt|text|label|anim|container|holder|node|scene|screen|popup|object|v\d)$/;

/** "claimBtn" gives claim and btn, "HIDE_TO_2" gives hide, to and 2. */
export const splitWords = (id: string): string[] =>
  (id.match(/[A-Z]+(?![a-z])|[A-Z]?[a-z]+|\d+/g) ?? []).map((word) => word.toLowerCase());

/** "claimRewardBtn" reads "Claim reward"; an id of jargon alone reads as nothing. */
export function wordsOf(id: string): string {
  const words = splitWords(id)
    .filter((word) => !jargon.test(word))
    .join(' ');
  return words === 'ok' ? 'OK' : words.charAt(0).toUpperCase() + words.slice(1);
}

/** The last part of a path that says something: "Cards/LuckyItemPopup/screen.object" reads "Lucky item". */
export function titleOf(path: string): string {
  const parts = path.replace(/\..*$/, '').split('/');
  return parts.map(wordsOf).findLast((words) => /[a-z]/i.test(words)) ?? '';
}

/** Whether the name of a state says that nothing is seen in it. */
export function isHiding(state: string): boolean {
  const words = splitWords(state);
  return /^(hide|hidden|off|empty|out|outro|none)$/.test(words[0]!) || /^(hide|hidden|outro)$/.test(words.at(-1)!);
}
export const isDisabling = (state: string) =>
  /^(dis|disabled?)$/.test(splitWords(state)[0]!) || /Dis$|_disable$/.test(state);
export const isAppearing = (state: string) =>
  splitWords(state).some((word) => /^(show|in|intro|open|appear)$/.test(word));

/** Whether a button of this id takes the player on. */
export const isNextStep = (id: string) =>
  splitWords(id).some((word) =>
    /^(ok|yes|go|claim|collect|buy|play|spin|start|continue|confirm|accept|send|open|upgrade|retry)$/.test(word),
  );
