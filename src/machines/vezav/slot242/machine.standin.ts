import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 242,
  name: 'Piggy Vault',
  theme: theme('violet', 'pig face, money bag, dollar banknote, bank, key, coin'),
});
