import { expect, test } from 'vitest';
import { readCoinNetwork } from '@/data/markets';
import { isNetworkOpen, isSurelyOpen, joinNetworks, readOfferedNetwork } from './joinNetworks';

const known = (name: string, mainChainName: string, more = {}) =>
  readCoinNetwork({ name, mainChainName, depositOpen: 1, ...more });
const offered = (name: string, more = {}) => readOfferedNetwork({ name, ...more });

test('what the exchange offers now is open, whatever the configuration says', () => {
  const networks = joinNetworks(
    [
      known('USDTERC20', 'erc20', {
        depositOpen: 0,
        tagType: 0,
        showPrecision: 4,
        depositMin: '9',
        icon: 'ether.svg',
      }),
      known('USDTOLD', 'OMNI'),
      known('ETH', 'ethereum'),
      known('USDTAGAIN', 'ERC20'),
    ],
    [
      offered('ERC20', { chainName: 'Ethereum', precision: 6, icon: '' }),
      offered('erc20', { chainName: 'Another' }),
      offered('SOL'),
      offered('ARBITRUM', { tagType: 2 }),
    ],
    'deposit',
    // As it would be asked for, SOL is another coin.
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

test.each([
  [1, true, true],
  [null, true, false],
  [0, false, false],
])('whose switch is %s can be chosen by the user: %s, by the app: %s', (depositOpen, ...open) => {
  const network = known('USDT', 'TRC20', { depositOpen });
  expect([isNetworkOpen(network, 'deposit'), isSurelyOpen(network, 'deposit')]).toEqual(open);
});

test('what the exchange leaves empty is left out, but a memo that cannot be told closes the network', () => {
  const sent = { tagType: '', precision: -1, regular: ['0x'], depositMin: '' };
  expect(offered('TRC20', sent)).toMatchObject({ tagType: null, showPrecision: null });
  expect(known('USDT', 'TRC20', { tagType: '', showPrecision: 99 })).toMatchObject({
    ...{ tagType: null, showPrecision: null, depositOpen: 1 },
  });
  expect(() => offered('TRC20', { tagType: 'maybe' })).toThrow('tagType');
  expect(() => known('USDT', 'TRC20', { depositOpen: false })).toThrow('depositOpen');
});
