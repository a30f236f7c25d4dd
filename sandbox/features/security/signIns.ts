/*
 * Keeps each account's sign-in history and returns it in pages. Every list is ordered from newest
 * to oldest by the way it's built, and nothing sorts it later, so writers must keep that order.
 * Recording a sign-in also sends the account an inbox message.
 */
import { HOUR } from '@/lib/dates';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { readPage } from '../../http/readPage';
import type { Call, SignedInCall } from '../../http/route';
import { addInboxMessage } from '../messages/messages';
import { defineAccountState } from '../state';

interface SignIn {
  readonly platform: string;
  readonly place: string;
  readonly ip: string;
  readonly time: number;
}

/** Newest first. */
const signInsOf = defineAccountState('sign-ins', () => ({ all: [] as readonly SignIn[] }));

const LOCALHOST = { place: 'Localhost', ip: '127.0.0.1' };

export function recordSignIn(exchange: Exchange, account: Account, headers: Call['headers']) {
  const signIns = signInsOf(exchange, account);
  const platform = String(headers.platform ?? 'web');
  // Puts the new entry in front, which keeps the list in order.
  signIns.all = [{ ...LOCALHOST, platform, time: exchange.now() }, ...signIns.all];
  addInboxMessage(exchange, account, 'system', {
    en: `<p>Signed in on ${platform} (${LOCALHOST.ip}). Not you? <a href="tembix://safe_set">Change your password</a></p>`,
    zh: `<p>您的账号已在 ${platform}（${LOCALHOST.ip}）登录。非本人操作？<a href="tembix://safe_set">修改密码</a></p>`,
  });
}

const SAMPLE_SIGN_INS = [
  { platform: 'Android', place: 'Singapore', ip: '203.0.113.24' },
  { platform: 'iOS', place: 'Hong Kong', ip: '198.51.100.7' },
  { platform: 'web', place: 'Frankfurt am Main, Germany', ip: '2001:db8:85a3::8a2e:370:7334' },
];
const HOURS_BETWEEN = 31;
/** Fills two pages of ten, and begins a third. */
const INITIAL_COUNT = 23;

/** Adds earlier sign-ins to the demo accounts. */
export function addInitialSignIns(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    // Index 0 lies 31 hours back, index 1 lies 62 hours and 77 seconds back, and so on, so the
    // newest comes first. The three samples repeat in turn.
    signInsOf(exchange, account).all = Array.from({ length: INITIAL_COUNT }, (_, index) => ({
      ...(SAMPLE_SIGN_INS[index % SAMPLE_SIGN_INS.length] as (typeof SAMPLE_SIGN_INS)[number]),
      time: exchange.now() - (index + 1) * HOURS_BETWEEN * HOUR - index * 77_000,
    }));
  }
}

export function signInHistory({ exchange, account, body }: SignedInCall) {
  const { all } = signInsOf(exchange, account);
  // The count covers the whole list, not the page, so that the client can work out the number of
  // pages.
  return {
    count: all.length,
    historyLoginList: readPage(body)
      .of(all)
      .map((signIn) => ({
        lgIp: signIn.ip,
        lgAddress: signIn.place,
        lgPlatform: signIn.platform,
        formatLgInTime: new Date(signIn.time).toISOString(),
        formatLgInTimeMillis: signIn.time,
        lgStatus: 1,
      })),
  };
}
