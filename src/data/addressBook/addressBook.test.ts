/*
 * Checks how raw records of saved addresses and payees become entries, and how an address is then
 * matched to a coin and a network. The tests pass raw records through the real readers instead of
 * building entries by hand, so a change to a reader can also break the matching tests. Expected
 * values are mostly the `name` of a network, or undefined where the match must stay open.
 */
import { describe, expect, test } from 'vitest';
import { readCoinNetwork } from '@/data/markets';
import {
  isAddressForCoin,
  networkOfAddress,
  readRecentAddresses,
  readSavedAddress,
} from './KnownAddress';
import {
  fullAccountName,
  keyOfPayee,
  readRecentPayees,
  readSavedPayee,
  unwrapPayees,
} from './KnownPayee';

const network = (name: string, mainChainName: string) => readCoinNetwork({ name, mainChainName });
/** The first network has the same name as the coin. */
const USDT = [
  network('USDT', 'TRC20'),
  network('USDTERC20', 'ERC20'),
  network('USDTBEP20', 'BEP20'),
];

/**
 * The default symbol equals the coin, which is the ambiguous case for `USDT` above. Tests override
 * single fields, and an explicit `undefined` removes a default.
 */
const saved = (fields = {}) =>
  readSavedAddress({ id: 7, symbol: 'USDT', symbolV2: 'USDT', address: '0x1', ...fields });

describe('addresses', () => {
  test('removes the memo from the end of an address, and nothing else', () => {
    // The memo is removed once: "r1_7_7" with memo "7" keeps its first "_7".
    expect(saved({ address: 'r1_7_7', toMemo: '7' })).toMatchObject({ address: 'r1_7', memo: '7' });
    // "--" stands for no memo, so the "_7" belongs to the address and stays.
    expect(saved({ address: 'r1_7', toMemo: '--' })).toMatchObject({ address: 'r1_7', memo: '' });
  });

  test.each([1, 2, true, undefined])(
    'trusts an address only if its `trustType` is the number 1, here %s',
    (trustType) => {
      expect(saved({ trustType }).isTrusted).toBe(trustType === 1);
    },
  );

  // The symbol is "USDT" in each row, so only the chain can decide. "OMNI" is a chain that no
  // network has, and without a chain "USDTERC20" makes "USDT" ambiguous. Case and outer spaces
  // don't matter.
  test.each([
    ['ERC20', 'USDTERC20'],
    [' erc20 ', 'USDTERC20'],
    ['OMNI', undefined],
    ['', undefined],
  ])('finds the network of an address saved for "%s", or none', (mainChain, name) => {
    expect(networkOfAddress(saved({ mainChain }), 'USDT', USDT)?.name).toBe(name);
  });

  test('finds the network of an address without a chain if it is the only one with that name', () => {
    expect(networkOfAddress(saved({ symbol: 'BTC' }), 'BTC', [network('BTC', 'BTC')])?.name).toBe(
      'BTC',
    );
    // The symbol equals the coin and isn't ambiguous here, but no network has that name.
    expect(networkOfAddress(saved({ symbol: 'BTC' }), 'BTC', [network('ETH', 'ERC20')])).toBeNull();
  });

  test('finds the network of an address without a chain by the exact name of the network', () => {
    const [recent] = readRecentAddresses([{ id: 1, symbol: 'USDTERC20', address: '0x1' }]);
    expect(recent && networkOfAddress(recent, 'USDT', USDT)?.name).toBe('USDTERC20');
    // The beginning of a network's name isn't enough.
    expect(networkOfAddress(saved({ symbol: 'USDTERC' }), 'USDT', USDT)).toBeNull();
  });

  // "Ethereum" is no `mainChainName` in `USDT`, so the symbol decides. "USDT" is also the coin,
  // and beside an unknown chain it could mean any network, so the result is null.
  test.each([
    ['USDTERC20', 'USDTERC20'],
    ['USDT', undefined],
    ['OTHER', undefined],
  ])(
    'uses the symbol if no network has the chain of the address: %s belongs to %s',
    (symbol, name) => {
      const address = saved({ symbol, mainChain: 'Ethereum' });
      expect(networkOfAddress(address, 'USDT', USDT)?.name).toBe(name);
    },
  );

  // "USDT(BEP20)" is split into the symbol "USDT" and the chain "BEP20", which finds the network.
  // "Ethereum" finds none, so the last row falls back to the symbol "USDTERC20".
  test.each([
    ['USDT(BEP20)', 'USDTBEP20'],
    ['USDTERC20(ERC20)', 'USDTERC20'],
    ['USDTERC20(Ethereum)', 'USDTERC20'],
  ])('reads coin and network from the single text of an old record: %s', (symbol, name) => {
    const oldRecord = saved({ symbol, symbolV2: undefined });
    expect(isAddressForCoin(oldRecord, 'USDT', USDT)).toBe(true);
    expect(networkOfAddress(oldRecord, 'USDT', USDT)?.name).toBe(name);
  });

  test('assigns an address to exactly one coin, even if only the network is known', () => {
    // The coin must be equal as a whole: "ETHW" only begins with "ETH".
    expect(isAddressForCoin(saved({ symbolV2: 'ETHW' }), 'ETH', [])).toBe(false);
    expect(isAddressForCoin(saved({ symbol: 'USDTERC20', symbolV2: '' }), 'USDT', USDT)).toBe(true);
    const recent = (symbol: string) => readRecentAddresses([{ symbol, address: '0x1' }]);
    const SOL = [network('SOL', 'SOL')];
    // The displayed name differs from the `name`, so the cases below show which of the two was
    // matched.
    const displayedAsErc20 = [{ ...network('USDTERC20', 'Ethereum'), showName: 'ERC20' }];
    // The entry names its own coin, USDC. The displayed name "ERC20" therefore no longer counts,
    // although it fits a USDT network.
    expect(
      isAddressForCoin(saved({ symbol: 'ERC20', symbolV2: 'USDC' }), 'USDT', displayedAsErc20),
    ).toBe(false);
    for (const [symbol, coin, networks, isForCoin] of [
      ['USDTERC20', 'USDT', USDT, true],
      ['USDT', 'USDT', [], true],
      ['ERC20', 'USDT', displayedAsErc20, true],
      ['USDTSOL', 'SOL', SOL, false],
      ['SOL', 'SOL', SOL, true],
    ] as const) {
      // Comparing whole lists also fails if the reader returns no entry for the record.
      expect(recent(symbol).map((address) => isAddressForCoin(address, coin, networks))).toEqual([
        isForCoin,
      ]);
    }
  });
});

describe('payees', () => {
  // The account contains the dial code, and "Mobile" must be recognized as a phone despite its
  // capital letter.
  const phone = { id: 3, accountType: 'Mobile', account: '+8613800138000', countryCode: '+86' };

  test('separates the dial code from a phone number, and combines them in requests', () => {
    const payee = readSavedPayee({ ...phone, accountUid: 10086 });
    expect(payee).toMatchObject({ kind: 'phone', account: '13800138000', uid: '10086' });
    expect(fullAccountName(payee)).toBe('+8613800138000');
    // The account doesn't start with "+49", so nothing is cut off.
    const other = readSavedPayee({ ...phone, countryCode: '+49' });
    expect(other.account).toBe('+8613800138000');
  });

  test.each(['--', '', undefined])('uses only the phone number if the dial code is %j', (code) => {
    const payee = readSavedPayee({ ...phone, countryCode: code, account: '13800138000' });
    expect([payee.dialCode, fullAccountName(payee)]).toEqual(['', '13800138000']);
  });

  test('lists payees without IDs separately', () => {
    // An ID of 0 is read as empty, so only the index passed as `place` tells the two equal records
    // apart.
    const payees = [phone, phone].map((payee, index) =>
      readSavedPayee({ ...payee, id: 0, accountUid: 0 }, index),
    );
    expect(payees[0]).toMatchObject({ id: '', uid: '' });
    expect(new Set(payees.map(keyOfPayee)).size).toBe(2);
  });

  test.each([true, 'true', 1])('trusts a payee only if `trusted` is `true`, here %j', (trusted) => {
    expect(readSavedPayee({ ...phone, trusted }).isTrusted).toBe(trusted === true);
  });

  test('lists a payee once per account name, the latest payment first', () => {
    const paid = (id: number, account: string, transferTime: string) => ({
      id,
      toUid: 5,
      account,
      transferTime,
    });
    // Sorted by time, the IDs are 3, 1, 2, because an empty time counts as the oldest. ID 1 is
    // then dropped: it has the same `toUid` and account as ID 3. ID 2 has the same `toUid` but
    // another account name, so it stays.
    const recent = readRecentPayees([
      paid(1, '5', '2026-01-01T00:00:00Z'),
      paid(2, 'a@b.c', ''),
      paid(3, '5', '2026-03-01T00:00:00Z'),
    ]);
    expect(recent.map(({ id }) => id)).toEqual(['3', '2']);
  });

  // The records can be at the top level or in `data`, and `data` can be missing. The count keeps
  // the type it was sent with.
  test.each([
    [
      { records: [phone], data: { total: '35' } },
      { records: [phone], total: '35' },
    ],
    [{ data: { records: [phone], total: 35 } }, { records: [phone], total: 35 }],
    [{ records: [phone] }, { records: [phone] }],
  ])('finds the list of payees in %o', (page, expected) => {
    // A partial comparison, because the result still contains the original `data` beside the
    // merged fields.
    expect(unwrapPayees(page)).toMatchObject(expected);
  });
});
