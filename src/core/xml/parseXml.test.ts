import { expect, test } from 'vitest';
import { parseXml } from './parseXml';

test('elements and attributes are read in document order', () => {
  const root = parseXml(`<?xml version="1.0"?><!-- <x> --><a><b n="1 &lt; &#50;&#x33;"><b n='>'/></b>text<c/></a>`);
  expect(root.elements().map(({ name }) => name)).toEqual(['b', 'c']);
  expect(root.getElementsByName('b').map(({ attributes }) => attributes.get('n'))).toEqual(['1 < 23', '>']);
});

test.each([
  ['', 'one root element'],
  ['<a>\n<b></a>', '</a> closes no element of that name (line 2)'],
  ['</a>', 'closes no element'],
  ['<a n="1', 'is damaged'],
  ['<a n="&b;"/>', 'no known entity'],
  ['<a><!-- ', 'is not closed'],
  [`<a${' '.repeat(900_000)}`, 'is damaged'],
])('damaged document %# is refused', (text, reason) => {
  expect(() => parseXml(text)).toThrow(reason);
});
