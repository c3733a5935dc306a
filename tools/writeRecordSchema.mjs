// The last step of `npm run build`: describes the client's records for tools outside it. The client does not read it.
import { writeFileSync } from 'node:fs';
import { createServer } from 'vite';

const server = await createServer({
  configFile: false,
  logLevel: 'error',
  oxc: { target: 'es2022' },
  optimizeDeps: { noDiscovery: true },
  server: { middlewareMode: true, ws: false, watch: null },
});
try {
  const { readSourceFiles } = await server.ssrLoadModule('/tools/sourceFiles.ts');
  const { isRecordClass, recordSchema } = await server.ssrLoadModule('/tools/recordSchema.ts');
  const records = [];
  for (const { path, text } of readSourceFiles()) {
    if (!path.includes('/api/') && !text.includes("/records/fields'")) continue;
    records.push(...Object.values(await server.ssrLoadModule(`/${path}`)).filter(isRecordClass));
  }
  const { rtti, classNames } = recordSchema(records);
  writeFileSync('dist/rtti.json', JSON.stringify(rtti));
  writeFileSync('dist/class_names.json', JSON.stringify(classNames));
  console.log(`dist/rtti.json describes ${Object.keys(rtti.dto).length} records`);
} finally {
  await server.close();
}
