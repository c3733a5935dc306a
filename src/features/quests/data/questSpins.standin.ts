import { onSpin } from '#standin/features';
import { moveQuests } from './Challenges2Service.standin';

// It stands in a file without a `playable`, so that spins count whichever page shows the quests.
export default onSpin(moveQuests);
