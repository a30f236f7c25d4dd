import { describe, expect, test } from 'vitest';
import { readCoinNetwork } from '@/data/markets';
import { isOfCoin, networkOf, readRecentAddresses, readSavedAddress } from './KnownAddress';
import {
  keyOfPayee,
  namedPayee,
  readRecentPayees,
  readSavedPayee,
  unfoldPayees,
} from './KnownPayee';

const network = (name: string, mainChainName: string) => readCoinNetwork({ name, mainChainName });
/** The first one is called like the coin itself. */
const USDT = [
  network('USDT', 'TRC20'),
  network('USDTERC20', 'ERC20'),
  network('USDTBEP20', 'BEP20'),
];

const saved = (fields = {}) =>
  readSavedAddress({ id: 7, symbol: 'USDT', symbolV2: 'USDT', address: '0x1', ...fields });

describe('an address', () => {
  test('loses the memo at its end, and nothing else', () => {
    expect(saved({ address: 'r1_7_7', toMemo: '7' })).toMatchObject({ address: 'r1_7', memo: '7' });
    expect(saved({ address: 'r1_7', toMemo: '--' })).toMatchObject({ address: 'r1_7', memo: '' });
  });

  test.each([1, 2, true, undefined])('is trusted by the number 1 only, not by %s', (trustType) => {
    expect(saved({ trustType }).isTrusted).toBe(trustType === 1);
  });

  test.each([
    ['ERC20', 'USDTERC20'],
    [' erc20 ', 'USDTERC20'],
    ['OMNI', undefined],
    ['', undefined],
  ])('saved for "%s" goes there or nowhere', (mainChain, name) => {
    expect(networkOf(saved({ mainChain }), 'USDT', USDT)?.name).toBe(name);
  });

  test('without a chain fits the only network that has its name', () => {
    expect(networkOf(saved({ symbol: 'BTC' }), 'BTC', [network('BTC', 'BTC')])?.name).toBe('BTC');
    expect(networkOf(saved({ symbol: 'BTC' }), 'BTC', [network('ETH', 'ERC20')])).toBeNull();
  });

  test('without a chain is told by a name that only its network has', () => {
    const [recent] = readRecentAddresses([{ id: 1, symbol: 'USDTERC20', address: '0x1' }]);
    expect(recent && networkOf(recent, 'USDT', USDT)?.name).toBe('USDTERC20');
    expect(networkOf(saved({ symbol: 'USDTERC' }), 'USDT', USDT)).toBeNull();
  });

  test.each([
    ['USDTERC20', 'USDTERC20'],
    ['USDT', undefined],
    ['OTHER', undefined],
  ])('on a chain that no network has goes by its symbol %s to %s', (symbol, name) => {
    const address = saved({ symbol, mainChain: 'Ethereum' });
    expect(networkOf(address, 'USDT', USDT)?.name).toBe(name);
  });

  test.each([
    ['USDT(BEP20)', 'USDTBEP20'],
    ['USDTERC20(ERC20)', 'USDTERC20'],
    ['USDTERC20(Ethereum)', 'USDTERC20'],
  ])('of an old record names coin and network in one text: %s', (symbol, name) => {
    const old = saved({ symbol, symbolV2: undefined });
    expect(isOfCoin(old, 'USDT', USDT)).toBe(true);
    expect(networkOf(old, 'USDT', USDT)?.name).toBe(name);
  });

  test('belongs to exactly one coin, also where only its network is named', () => {
    expect(isOfCoin(saved({ symbolV2: 'ETHW' }), 'ETH', [])).toBe(false);
    expect(isOfCoin(saved({ symbol: 'USDTERC20', symbolV2: '' }), 'USDT', USDT)).toBe(true);
    const recent = (symbol: string) => readRecentAddresses([{ symbol, address: '0x1' }]);
    const SOL = [network('SOL', 'SOL')];
    const shown = [{ ...network('USDTERC20', 'Ethereum'), showName: 'ERC20' }];
    expect(isOfCoin(saved({ symbol: 'ERC20', symbolV2: 'USDC' }), 'USDT', shown)).toBe(false);
    for (const [symbol, coin, networks, isOwn] of [
      ['USDTERC20', 'USDT', USDT, true],
      ['USDT', 'USDT', [], true],
      ['ERC20', 'USDT', shown, true],
      ['USDTSOL', 'SOL', SOL, false],
      ['SOL', 'SOL', SOL, true],
    ] as const) {
      expect(recent(symbol).map((one) => isOfCoin(one, coin, networks))).toEqual([isOwn]);
    }
  });
});

describe('another user', () => {
  const phone = { id: 3, accountType: 'Mobile', account: '+8613800138000', countryCode: '+86' };

  test('with a phone number has its dial code apart, and is named by both', () => {
    const payee = readSavedPayee({ ...phone, accountUid: 10086 });
    expect(payee).toMatchObject({ kind: 'phone', account: '13800138000', uid: '10086' });
    expect(namedPayee(payee)).toBe('+8613800138000');
    const other = readSavedPayee({ ...phone, countryCode: '+49' });
    expect(other.account).toBe('+8613800138000');
  });

  test.each(['--', '', undefined])('without a dial code (%j) is named by the number', (code) => {
    const payee = readSavedPayee({ ...phone, countryCode: code, account: '13800138000' });
    expect([payee.dialCode, namedPayee(payee)]).toEqual(['', '13800138000']);
  });

  test('without ids is listed all the same, and each for itself', () => {
    const payees = [phone, phone].map((one, place) =>
      readSavedPayee({ ...one, id: 0, accountUid: 0 }, place),
    );
    expect(payees[0]).toMatchObject({ id: '', uid: '' });
    expect(new Set(payees.map(keyOfPayee)).size).toBe(2);
  });

  test.each([true, 'true', 1])('is trusted by a plain yes only, not by %j', (trusted) => {
    expect(readSavedPayee({ ...phone, trusted }).isTrusted).toBe(trusted === true);
  });

  test('paid several times stands once for each name, the latest first', () => {
    const paid = (id: number, account: string, transferTime: string) => ({
      id,
      toUid: 5,
      account,
      transferTime,
    });
    const recent = readRecentPayees([
      paid(1, '5', '2026-01-01T00:00:00Z'),
      paid(2, 'a@b.c', ''),
      paid(3, '5', '2026-03-01T00:00:00Z'),
    ]);
    expect(recent.map(({ id }) => id)).toEqual(['3', '2']);
  });

  test.each([
    [
      { records: [phone], data: { total: '35' } },
      { records: [phone], total: '35' },
    ],
    [{ data: { records: [phone], total: 35 } }, { records: [phone], total: 35 }],
    [{ records: [phone] }, { records: [phone] }],
  ])('is found in %o', (page, unfolded) => {
    expect(unfoldPayees(page)).toMatchObject(unfolded);
  });
});
