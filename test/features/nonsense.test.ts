import { isOfFeature, testTrouble } from './allFeatures';

testTrouble('its server answers nonsense', {
  answer: (path) => (isOfFeature(path) ? Response.json({ errorCode: 0, data: {} }) : undefined),
});
