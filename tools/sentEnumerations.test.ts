import { expect, test } from 'vitest';
import { readSourceFiles } from './sourceFiles';

test('enumerations in records have their numbers written: servers send these, and a new member must not move others', () => {
  const files = readSourceFiles();
  const fields = files.flatMap(
    ({ text }) => text.match(/\b(?:enumOf|list|rows|map|nullable|of|get|post)\([^()]*/g) ?? [],
  );
  const sent = new Set(fields.flatMap((field) => field.match(/\b\w+(?=Tools\b(?!\.))/g) ?? []));
  const unwritten = files.flatMap(({ path, text }) =>
    [...text.matchAll(/^(?:export )?enum (\w+) \{(.*?)^\}/gms)]
      .filter(
        ([, name = '', members = '']) =>
          sent.has(name) && text.includes(`enumTools('${name}'`) && /^ +\w+,$/m.test(members),
      )
      .map(([, name]) => `${path}: ${name}`),
  );
  expect(unwritten).toEqual([]);
});
