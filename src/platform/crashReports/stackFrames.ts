import type { StackFrame } from '@capacitor-firebase/crashlytics';

/**
 * Matches `at name (file:line:column)` of Chromium, and `name@file:line:column` of Safari and
 * Firefox.
 */
const FRAME = /^\s*(?:at )?(?:(.*?)[ @]\(?)?((?:\w+:)?\/\/?[^\s()]+):(\d+):\d+\)?$/;

export function stackFrames(stack: string | undefined): StackFrame[] {
  return (stack ?? '').split('\n').flatMap((line) => {
    const found = FRAME.exec(line);
    if (!found) return [];
    const [, functionName, fileName, lineNumber] = found;
    return [
      {
        functionName: functionName || '(anonymous)',
        fileName: fileName ?? '',
        lineNumber: Number(lineNumber),
      },
    ];
  });
}
