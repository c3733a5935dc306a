export function bundleForNodeAsync(entry: string, outDir: string): Promise<{ script: string; files: string[] }>;
