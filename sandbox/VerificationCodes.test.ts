import { expect, it } from 'vitest';
import { VerificationCodes } from './VerificationCodes';

const TO = 'demo@tembix.test';

function codesWithClock() {
  const clock = { now: 0, lines: [] as string[] };
  const codes = new VerificationCodes(
    () => clock.now,
    (line) => clock.lines.push(line),
  );
  const sent = () => /\d{6}$/.exec(clock.lines.at(-1) ?? '')?.[0] ?? '';
  return { clock, codes, sent };
}

it('accepts a code only once, and only for its purpose', () => {
  const { codes, sent } = codesWithClock();
  codes.send(TO, 'login');
  expect(() => codes.use(TO, 'withdraw', sent())).toThrow('expired');
  codes.use(TO, 'login', sent());
  expect(() => codes.use(TO, 'login', sent())).toThrow('expired');
});

it('rejects a code after five minutes or five attempts, and sends only one code a minute', () => {
  const { clock, codes, sent } = codesWithClock();
  codes.send(TO, 'login');
  const wrong = sent() === '000000' ? '111111' : '000000';
  for (let attempt = 0; attempt < 5; attempt++) {
    expect(() => codes.use(TO, 'login', wrong)).toThrow('Wrong');
  }
  expect(() => codes.use(TO, 'login', sent())).toThrow('expired');

  expect(() => codes.send(TO, 'login')).toThrow('wait');
  clock.now = 60_000;
  codes.send(TO, 'login');
  expect(() => codes.send(TO, 'login')).toThrow('wait');
  clock.now += 5 * 60_000;
  expect(() => codes.use(TO, 'login', sent())).toThrow('expired');
});
