import { expect, test } from 'vitest';
import { readCoinNetwork } from '@/data/markets';
import { isExplicitlyOpen, isNetworkOpen, joinNetworks, readOfferedNetwork } from './joinNetworks';

const configuredNetwork = (name: string, mainChainName: string, more = {}) =>
  readCoinNetwork({ name, mainChainName, depositOpen: 1, ...more });
const offeredNetwork = (name: string, more = {}) => readOfferedNetwork({ name, ...more });

test('opens the networks that the exchange offers now, whatever the configuration says', () => {
  const networks = joinNetworks(
    [
      configuredNetwork('USDTERC20', 'erc20', {
        depositOpen: 0,
        tagType: 0,
        showPrecision: 4,
        depositMin: '9',
        icon: 'ether.svg',
      }),
      configuredNetwork('USDTOLD', 'OMNI'),
      configuredNetwork('ETH', 'ethereum'),
      configuredNetwork('USDTAGAIN', 'ERC20'),
    ],
    [
      offeredNetwork('ERC20', { chainName: 'Ethereum', precision: 6, icon: '' }),
      offeredNetwork('erc20', { chainName: 'Another' }),
      offeredNetwork('SOL'),
      offeredNetwork('ARBITRUM', { tagType: 2 }),
    ],
    'deposit',
    // In a request, "SOL" would mean another coin.
    (name) => name !== 'SOL',
  );
  const openness = networks.map((network) => [network.name, isNetworkOpen(network, 'deposit')]);
  expect(openness).toEqual([
    ['USDTERC20', true],
    ['USDTOLD', false],
    ['ARBITRUM', true],
  ]);
  expect(networks[0]).toMatchObject({
    mainChainName: 'ERC20',
    chainName: 'Ethereum',
    showPrecision: 6,
    tagType: 0,
    depositMin: null,
    icon: 'ether.svg',
  });
  expect(networks[2]).toMatchObject({
    mainChainName: 'ARBITRUM',
    showName: 'ARBITRUM',
    tagType: 2,
  });
});

test('matches an offered network with the configured one of the same name, unless that name is the chain of another network', () => {
  const join = (...names: readonly (readonly [string, string, string?])[]) =>
    joinNetworks(
      names.map(([name, chain, network]) =>
        configuredNetwork(name, chain, { showName: 'Lightning', network }),
      ),
      [offeredNetwork('btc', { depositMin: '0.1' }), offeredNetwork('Lightning')],
      'deposit',
      () => false,
    ).map(({ name, depositOpen, depositMin }) => [name, depositOpen, depositMin]);
  expect(join(['BTC', 'Bitcoin'])).toEqual([['BTC', 1, '0.1']]);
  expect(join(['BTC', 'Bitcoin'], ['BTCNEW', 'BTC'])).toEqual([
    ['BTC', 0, null],
    ['BTCNEW', 1, '0.1'],
  ]);
  expect(join(['BTC', 'Bitcoin', 'BTC'], ['BTCNEW', 'BTC'])).toEqual([
    ['BTC', 0, null],
    ['BTCNEW', 1, '0.1'],
  ]);
  expect(join(['BTC', 'Bitcoin', 'BTC'], ['BTCLN', 'Lightning', 'BTC'])).toEqual([
    ['BTC', 1, '0.1'],
    ['BTCLN', 1, null],
  ]);
});

test.each([
  ['the chain of another network', 'erc20', []],
  ['the full name of the chain of another network', 'Ethereum', []],
  ['the chain of this network', 'arbitrum one', ['ETH']],
  ['an unknown chain', 'Arbitrum Mainnet', ['ETH']],
  ['its own name as the chain', 'eth', ['ETH']],
  ['no chain', null, ['ETH']],
])(
  'matches an offered network with the configured one of the same name, unless it is on the chain of another network: %s',
  (_, chainName, open) => {
    const configured = [
      configuredNetwork('ETH', 'ARB', { chainName: 'Arbitrum One' }),
      configuredNetwork('ETHERC20', 'ERC20', { chainName: 'Ethereum' }),
    ];
    const offer = [offeredNetwork('ETH', { chainName })];
    const networks = joinNetworks(configured, offer, 'deposit', () => false);
    const opened = networks.filter((network) => isNetworkOpen(network, 'deposit'));
    expect(opened.map(({ name }) => name)).toEqual(open);
  },
);

test.each([
  [1, true, true],
  [null, true, false],
  [0, false, false],
])(
  'with `depositOpen: %s`, offers the network to the user: %s, and lets the app choose it automatically: %s',
  (depositOpen, ...open) => {
    const network = configuredNetwork('USDT', 'TRC20', { depositOpen });
    expect([isNetworkOpen(network, 'deposit'), isExplicitlyOpen(network, 'deposit')]).toEqual(open);
  },
);

test("accepts empty fields, but rejects a network if `tagType` or `depositOpen` can't be read", () => {
  const emptyFields = { tagType: '', precision: -1, regular: ['0x'], depositMin: '' };
  expect(offeredNetwork('TRC20', emptyFields)).toMatchObject({
    tagType: null,
    showPrecision: null,
  });
  expect(configuredNetwork('USDT', 'TRC20', { tagType: '', showPrecision: 99 })).toMatchObject({
    tagType: null,
    showPrecision: null,
    depositOpen: 1,
  });
  expect(() => offeredNetwork('TRC20', { tagType: 'maybe' })).toThrow('tagType');
  expect(() => configuredNetwork('USDT', 'TRC20', { depositOpen: false })).toThrow('depositOpen');
});
