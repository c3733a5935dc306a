import { testTrouble } from './allFeatures';

testTrouble('its pictures and tables are missing', {
  answer: (path) => (path === '/api/assets' ? Response.json([]) : undefined),
});
