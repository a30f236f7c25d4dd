import { expect, test } from 'vitest';
import { readCoinNetwork } from '@/data/markets';
import { isNetworkOpen, joinNetworks, readOfferedNetwork } from './joinNetworks';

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
      }),
      known('USDTOLD', 'OMNI'),
      known('ETH', 'ethereum'),
      known('USDTAGAIN', 'ERC20'),
    ],
    [offered('ERC20', { chainName: 'Ethereum', precision: 6 }), offered('TON', { tagType: 2 })],
    'deposit',
  );
  const openness = networks.map((network) => [network.name, isNetworkOpen(network, 'deposit')]);
  expect(openness).toEqual([
    ['USDTERC20', true],
    ['USDTOLD', false],
    ['TON', true],
  ]);
  expect(networks[0]).toMatchObject({
    mainChainName: 'ERC20',
    chainName: 'Ethereum',
    showPrecision: 6,
    tagType: 0,
    depositMin: null,
  });
  expect(networks[2]).toMatchObject({ mainChainName: 'TON', showName: 'TON', tagType: 2 });
});
