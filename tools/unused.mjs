// Names the files and exports that only tests reach, unless docs/unused.md tells what they wait for. Exits with 1 if there are some.
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

const page = 'docs/unused.md';
execFileSync('node', ['tools/machineKit.mjs']);
const knip = 'knip --no-gitignore --production --include files,exports --no-exit-code --reporter json';
const { issues } = JSON.parse(execFileSync('npx', knip.split(' '), { encoding: 'utf8', maxBuffer: 2 ** 26 }));
const idle = issues.flatMap(({ file, files, exports }) => {
  const source = readFileSync(file, 'utf8');
  const names = exports.map(({ name }) => name);
  /** One thing may have several names. It is used when one of them is. */
  const hasUsedName = (name) =>
    [...source.matchAll(/(\w+) as (\w+)/g)].some(
      ([, own, other]) => name === other || (name === own && !names.includes(other)),
    );
  // Every enumeration has its tools, which read and print its members.
  const unused = names.filter((name) => !name.endsWith('Tools') && !hasUsedName(name));
  return [...files.map(() => file), ...unused.map((name) => `${file} ${name}`)];
});
// A line of a list names a file, and then the exports of it that are meant; with none, the whole file is.
const explained = [...readFileSync(page, 'utf8').matchAll(/^- `([^`]+)`(?:: (.+))?$/gm)].flatMap(([, file, names]) =>
  names
    ? names
        .replaceAll('`', '')
        .split(', ')
        .map((name) => `${file} ${name}`)
    : [file],
);

const print = (title, lines) => lines.length && console.log([`${title}:`, ...lines.sort()].join('\n  '));
const unexplained = idle.filter((one) => !explained.includes(one));
const outdated = explained.filter((one) => !idle.includes(one));
print('Only tests reach these', unexplained);
print(`These have a caller now, so take them from ${page}`, outdated);
process.exitCode = unexplained.length || outdated.length ? 1 : 0;
