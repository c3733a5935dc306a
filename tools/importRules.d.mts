export function faultOfImport(file: string, specifier: string): string | undefined;
