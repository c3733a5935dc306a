/** Counts towards the next milestone. */
export function pointsText(balance: number, milestones: readonly { readonly target: number }[]) {
  const next = milestones.find(({ target }) => target > balance) ?? milestones.at(-1);
  return next ? `${balance} / ${next.target} points` : '';
}
