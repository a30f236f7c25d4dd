/*
 * Splits an error's stack into lines and makes a frame of each one that matches `FRAME`. Other
 * lines, such as the error's message, are dropped.
 */
import type { StackFrame } from '@capacitor-firebase/crashlytics';

/**
 * Matches `at name (file:line:column)` of Chromium, and `name@file:line:column` of Safari and
 * Firefox.
 */
const FRAME = /^\s*(?:at )?(?:(.*?)[ @]\(?)?((?:\w+:)?\/\/?[^\s()]+):(\d+):\d+\)?$/;

export function stackFrames(stack: string | undefined): StackFrame[] {
  return (stack ?? '').split('\n').flatMap((line) => {
    const match = FRAME.exec(line);
    if (!match) return [];
    const [, functionName, fileName, lineNumber] = match;
    return [
      {
        functionName: functionName || '(anonymous)',
        fileName: fileName ?? '',
        lineNumber: Number(lineNumber),
      },
    ];
  });
}
