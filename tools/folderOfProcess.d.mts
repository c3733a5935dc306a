export function folderOfProcess(parent: string): string;
