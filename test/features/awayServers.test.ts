import { ConnectionLost } from '#standin/Faults';
import { isOfFeature, testTrouble } from './allFeatures';

testTrouble('its server is away', {
  answer(path) {
    if (isOfFeature(path)) throw new ConnectionLost();
    return undefined;
  },
});
