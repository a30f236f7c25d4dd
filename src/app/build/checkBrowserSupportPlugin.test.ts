import { expect, test } from 'vitest';
import { findUnsupportedCalls } from './checkBrowserSupportPlugin';

test.each([
  ['URL.canParse(text)', 'URL.canParse() is missing in safari_ios 16.4, chrome_android 111'],
  ['row.checkVisibility()', 'checkVisibility() is missing in safari_ios 16.4'],
  ['navigator.vibrate?.(10)', undefined],
  ['new URL(text).searchParams.get("id")', undefined],
  ['path.parse(text)', undefined],
])('checks %s for functions that old browsers lack: %s', (code, missing) => {
  expect(findUnsupportedCalls(code)[0]).toBe(missing);
});
