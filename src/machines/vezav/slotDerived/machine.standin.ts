import { theme } from '#standin/art/themes';
import { overlayGame, wildSymbols } from '../slotFeatureOverlay/machine.standin';

export default overlayGame({
  id: 927,
  name: 'Sushi Bar',
  follows: 926,
  theme: theme(
    'red',
    'sushi, folding hand fan, fried shrimp, bento box, steaming bowl, dango',
    wildSymbols('rice ball'),
  ),
});
