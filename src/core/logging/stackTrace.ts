/** "    at async Stage.run (http://host/main.js:12:5)" and "run@http://host/main.js:12:5". */
const frames = [/^\s*at (?:async )?(?:(.+?) \()?(\S+?):(\d+):\d+\)?$/, /^(?:async\*)?(.*?)@(\S+?):(\d+):\d+$/];

/** The lines of a failure's stack in one form, whatever the script engine: "at Stage.run at main.js:12". */
export function stackTraceOf(error: Error): string[] {
  return (error.stack ?? '').split('\n').flatMap((line) => {
    const [, method, file, lineNumber] = frames.map((frame) => frame.exec(line)).find(Boolean) ?? [];
    // What only drives asynchronous methods says nothing about the program.
    if (!file || method?.endsWith('.advance')) return [];
    return `at ${method || '<function>'} at ${file}:${lineNumber}`;
  });
}
