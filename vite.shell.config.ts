import { readFileSync } from 'node:fs';
import { defineConfig, type EnvironmentOptions, loadEnv, type Plugin } from 'vite';
import './tools/machineKit.mjs';

/** The shell runs the envelope and then the preloader; the others load through the envelope's document. */
const scripts = {
  envelope: 'src/shell/envelope/main.ts',
  preloader: 'src/shell/preloader/main.ts',
  'smoke-test': 'src/shell/preloader/smokeTest.ts',
  'native-glue': 'src/shell/services/main.ts',
  client: 'src/main.ts',
};
const pages = ['weave-pass', 'gild-mark', 'parlix_chat', 'vip_chat'];

/** One plain script: the shell knows no modules, so what the web page loads by `import()` stands in it too. */
const plainScript = (input: string, entryFileNames: string): EnvironmentOptions => ({
  consumer: 'client',
  build: {
    // As a library it gets no helper that preloads chunks.
    lib: { entry: input, formats: ['iife'], name: 'unused' },
    rolldownOptions: { output: { codeSplitting: false, keepNames: true, entryFileNames } },
  },
});

/** Puts the script of a page into its HTML file. */
const inlinePages = (publicHost: string): Plugin => ({
  name: 'inline-pages',
  generateBundle(_options, bundle) {
    for (const [fileName, chunk] of Object.entries(bundle)) {
      const page = pages.find((name) => fileName === `public/${name}.js`);
      if (!page || chunk.type !== 'chunk') continue;
      const source = readFileSync(new URL(`src/shell/pages/${page}.html`, import.meta.url), 'utf8')
        .replaceAll('%PUBLIC_HOST%', publicHost)
        .replace('<!-- script of the page -->', () => `<script>${chunk.code}</script>`);
      this.emitFile({ type: 'asset', fileName: `public/${page}.html`, source });
      delete bundle[fileName];
    }
  },
});

const entries = [
  ...Object.entries(scripts).map(([name, input]) => [name, plainScript(input, `public/client/${name}.js`)] as const),
  ['gildmark', plainScript('src/shell/pages/gildmark/main.ts', 'public/sdk/gildmark.js')] as const,
  ...pages.map((name) => [name, plainScript(`src/shell/pages/${name}.ts`, `public/${name}.js`)] as const),
];

export default defineConfig(({ mode }) => {
  const publicHost = loadEnv(mode, '.').VITE_PUBLIC_HOST ?? 'casino.example';
  return {
    plugins: [inlinePages(publicHost)],
    define: { 'import.meta.env.VITE_PUBLIC_HOST': JSON.stringify(publicHost) },
    oxc: { target: 'es2022' },
    builder: {},
    environments: Object.fromEntries(entries.map(([name, options]) => [name.replaceAll('-', '_'), options])),
    build: {
      outDir: 'dist-shell',
      emptyOutDir: false,
      target: 'es2022',
      modulePreload: false,
      chunkSizeWarningLimit: Infinity,
    },
  };
});
