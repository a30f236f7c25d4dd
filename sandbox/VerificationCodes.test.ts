import { expect, it } from 'vitest';
import { VerificationCodes } from './VerificationCodes';

const EMAIL = 'demo@tembix.test';

function codesWithClock() {
  const clock = { now: 0, lines: [] as string[] };
  const codes = new VerificationCodes(
    () => clock.now,
    (line) => clock.lines.push(line),
  );
  const lastCode = () => /\d{6}$/.exec(clock.lines.at(-1) ?? '')?.[0] ?? '';
  return { clock, codes, lastCode };
}

it('accepts a code only once, and only for its purpose', () => {
  const { codes, lastCode } = codesWithClock();
  codes.send(EMAIL, 'login');
  expect(() => codes.use(EMAIL, 'withdraw', lastCode())).toThrow('expired');
  codes.use(EMAIL, 'login', lastCode());
  expect(() => codes.use(EMAIL, 'login', lastCode())).toThrow('expired');
});

it('rejects a code after five minutes or five attempts, and sends only one code a minute', () => {
  const { clock, codes, lastCode } = codesWithClock();
  codes.send(EMAIL, 'login');
  const wrong = lastCode() === '000000' ? '111111' : '000000';
  for (let attempt = 0; attempt < 5; attempt++) {
    expect(() => codes.use(EMAIL, 'login', wrong)).toThrow('Wrong');
  }
  expect(() => codes.use(EMAIL, 'login', lastCode())).toThrow('expired');

  expect(() => codes.send(EMAIL, 'login')).toThrow('wait');
  clock.now = 60_000;
  codes.send(EMAIL, 'login');
  expect(() => codes.send(EMAIL, 'login')).toThrow('wait');
  clock.now += 5 * 60_000;
  expect(() => codes.use(EMAIL, 'login', lastCode())).toThrow('expired');
});
