import type { Plugin } from 'vitest/config';

export function onlyFolders(wanted?: string): Plugin;
