/*
 * Feeds one stack line at a time, in Chromium's format or that of Safari and Firefox, to
 * `stackFrames` and checks the function, file and line number.
 */
import { expect, test } from 'vitest';
import { stackFrames } from './stackFrames';

test.each([
  ['    at placeOrder (https://localhost/assets/order-1.js:12:7)', 'placeOrder'],
  ['    at async Store.load (https://localhost/assets/order-1.js:12:7)', 'async Store.load'],
  ['    at https://localhost/assets/order-1.js:12:7', '(anonymous)'],
  ['placeOrder@capacitor://localhost/assets/order-1.js:12:7', 'placeOrder'],
  ['@capacitor://localhost/assets/order-1.js:12:7', '(anonymous)'],
])('parses "%s"', (line, functionName) => {
  // The message line has no position, so it must not become a frame of its own.
  const [frame, ...rest] = stackFrames(`TypeError: no order\n${line}`);
  expect(rest).toEqual([]);
  expect(frame).toMatchObject({ functionName, lineNumber: 12 });
  expect(frame?.fileName).toMatch(/^(https|capacitor):\/\/localhost\/assets\/order-1.js$/);
});
