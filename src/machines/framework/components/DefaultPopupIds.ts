/** The names of states and nodes that the scenes of all machines share. */
export const DefaultPopupIds = {
  WIN: 'win',
  LOSE: 'lose',
  FREE_SPIN_SUPER: 'free_spin_super',
  SHOW: 'show',
  HIDE: 'hide',
  ANIM: 'anim',
  ENABLE_STATE_ID: 'enable',
  DISABLE_STATE_ID: 'disable',
  PAGE_PATTERN: 'page_{0}',
  ITEM_PATTERN: 'item_{0}',
  ZERO: '0',
} as const;
