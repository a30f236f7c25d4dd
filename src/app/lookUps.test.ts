import { expect, test } from 'vitest';
import { restoreLookUp, setLookUpLoader } from '@/data/sending';
import { initKvStore } from '@/platform/storage';
import { lookUps } from './lookUps';

await initKvStore();
setLookUpLoader(async () => lookUps);

const TERMS = { leaderUid: '1', followPairs: [], takeProfitRatio: '10', stopLossRatio: '' };
const CARD = { cardNo: '1', order: '2', from: 5 };

/**
 * Kind of action, stored parameters and title, then the title for parameters without `shown`, as
 * earlier versions of the app stored them. The last value is for parameters that differed in other
 * ways, too.
 */
test.each<
  [
    kind: string,
    parameters: object,
    title: string,
    titleWithoutShown: string,
    earlierParameters?: object,
  ]
>([
  [
    'transfer',
    { from: 'spot', to: 'futures', coin: 'USDT', amount: '1234.50' },
    '划转 1,234.5 USDT（现货至合约）',
    '划转 1,234.5 USDT（现货至合约）',
  ],
  [
    'transfer',
    { from: 'futures', to: 'spot', coin: 'PEPE', amount: '12345678901.123456' },
    '划转 12,345,678,901.1234 PEPE（合约至现货）',
    '划转 12,345,678,901.1234 PEPE（合约至现货）',
  ],
  [
    'withdrawal',
    {
      kind: 'chain',
      coin: 'BTC',
      amount: '0.1',
      to: 'bc1qw508d6qejxtdg4y5r3zarvary0c5xw7x9f2',
      memo: '',
      shown: { network: 'Bitcoin', takesMemo: false },
    },
    '提币 0.1 BTC（Bitcoin、bc1q…x9f2）',
    '提币 0.1 BTC（bc1q…x9f2）',
  ],
  [
    'withdrawal',
    {
      kind: 'chain',
      coin: 'XRP',
      amount: '20',
      to: 'rEb8TK3gBgk5auZkwc6sHnwrGVJH8DuaLh',
      memo: '',
      shown: { network: 'XRP', takesMemo: true },
    },
    '提币 20 XRP（XRP、rEb8…uaLh、无 Memo）',
    '提币 20 XRP（rEb8…uaLh）',
  ],
  [
    'withdrawal',
    {
      kind: 'internal',
      coin: 'USDT',
      amount: '20',
      to: '10000002',
      memo: '',
      shown: { name: 'second@tembix.test', remark: 'May' },
    },
    '转账 20 USDT（second@tembix.test、May）',
    '转账 20 USDT（10000002）',
  ],
  [
    'cancelledWithdrawal',
    { kind: 'chain', id: '1', shown: { amount: '-19', coin: 'USDT' } },
    '撤销提币（19 USDT）',
    '撤销提币',
  ],
  ['redPacketShare', { passphrase: 'secret', shown: 'Ada' }, '领取红包（Ada）', '领取红包'],
  [
    'redPacket',
    { coin: 'USDT', taken: '100', count: 5, kind: 'lucky', shown: 'Good luck' },
    '红包 100 USDT（拼手气红包、5 个、Good luck）',
    '红包 100 USDT（拼手气红包、5 个）',
  ],
  [
    'claimedReward',
    { id: '1', kind: 'daily', shown: 'First trade' },
    '领取奖励（First trade）',
    '领取奖励',
  ],
  [
    'activatedCoupon',
    { id: '1', type: 'COUPON_TRIAL_FUNDS', shown: '50' },
    '激活卡券（赠金、50 USDT）',
    '激活卡券',
    { id: '1' },
  ],
  [
    'earnSubscription',
    { coin: 'USDT', amount: '100', productType: 'FIXED', productId: '1', shown: 'USDT 30' },
    '申购理财 100 USDT（USDT 30）',
    '申购理财 100 USDT',
  ],
  [
    'earnSubscription',
    {
      coin: 'USDT',
      amount: '100',
      productType: 'FIXED',
      productId: '1',
      shown: { product: 'USDT 30', isAutomatic: false },
    },
    '申购理财 100 USDT（USDT 30、自动复投：关）',
    '申购理财 100 USDT',
  ],
  [
    'earnRedemption',
    ['1', '2', '3', '4', '5'].map((amount) => ({ positionId: amount, amount, shown: 'BTC' })),
    '赎回理财（1 BTC、2 BTC、3 BTC、…）',
    '赎回理财',
  ],
  [
    'earnRedemption',
    [{ positionId: '1', amount: '30', shown: { coin: 'USDT', product: '30天' } }],
    '赎回理财（30天：30 USDT）',
    '赎回理财',
  ],
  [
    'cardApplication',
    { cardTypeId: '1', others: [], shown: { name: 'Visa', topUp: '80' } },
    '申请卡片（Visa、首次充值 80 USDT）',
    '申请卡片',
  ],
  [
    'earnAutoSubscription',
    { coin: 'BTC', isOn: false },
    '自动申购（BTC、关）',
    '自动申购（BTC、关）',
  ],
  ['copyStart', { uid: '1', amount: '100', shown: 'Ada' }, '跟单 100 USDT（Ada）', '跟单 100 USDT'],
  [
    'copyStart',
    {
      uid: '1',
      amount: '100',
      shown: { name: 'Ada', takeProfitRatio: '', stopLossRatio: '20', pairs: 1 },
    },
    '跟单 100 USDT（Ada、止损 20%、跟单币对：1）',
    '跟单 100 USDT',
  ],
  [
    'copyTerms',
    { ...TERMS, followPairs: ['ALL'], led: ['BTCUSDT', 'ETHUSDT'], shown: 'Ada' },
    '跟单设置（Ada、止盈 10%、无止损、跟单币对：2）',
    '跟单设置（止盈 10%、无止损）',
    TERMS,
  ],
  ['copiedPositionClosed', { uid: '1', positionId: '2' }, '平仓', '平仓'],
  ['leadSettings', { enableAum: false }, 'AUM（关）', 'AUM（关）'],
  [
    'cardChange',
    { ...CARD, change: 'freeze', shown: 'Visa ···· 1234' },
    '冻结卡片（Visa ···· 1234）',
    '冻结卡片',
  ],
  [
    'cardTopUp',
    { cardNo: '1', amount: '1234.5', shown: 'Visa' },
    '卡片充值 1,234.5 USDT（Visa）',
    '卡片充值 1,234.5 USDT',
  ],
  [
    'depositCost',
    { coin: 'BTC', price: '60000', amount: '1' },
    '成本价（1 BTC、60,000）',
    '成本价（1 BTC、60,000）',
  ],
  ['defaultAddress', { coin: 'USDT', network: null }, '默认收款地址', '默认收款地址'],
  [
    'defaultAddress',
    { coin: 'USDT', network: 'USDTERC20', shown: 'ERC20' },
    '默认收款地址（USDT、ERC20）',
    '默认收款地址（USDT、USDTERC20）',
  ],
  [
    'savedAddress',
    {
      id: null,
      address: 'TJRabPrwbZy45',
      memo: '',
      isTrusted: true,
      shown: { network: 'TRC20', takesMemo: true },
    },
    '提币地址 TJRa…Zy45（TRC20、无 Memo、免验证）',
    '提币地址 TJRa…Zy45（免验证）',
  ],
  [
    'savedAddress',
    {
      id: '7',
      address: 'TJRabPrwbZy45',
      memo: '12',
      remark: `Ledger\n${'9'.repeat(99)}`,
      isTrusted: false,
    },
    `提币地址 TJRa…Zy45（Memo 12、Ledger ${'9'.repeat(23)}…、免验证未开启）`,
    `提币地址 TJRa…Zy45（Memo 12、Ledger ${'9'.repeat(23)}…、免验证未开启）`,
  ],
  [
    'savedPayee',
    { id: '7', name: '10000002', isTrusted: false },
    '收款人 10000002（免验证未开启）',
    '收款人 10000002（免验证未开启）',
  ],
  ['riskPreference', { riskMode: 1, singleRisk: 0.025 }, 'AI设置（2.5%）', 'AI设置（2.5%）'],
  ['positionUnit', { unit: 'base', shown: 'BTC' }, '选择仓位单位（BTC）', '选择仓位单位'],
  [
    'futuresSettings',
    { contractId: 1, settings: { positionModel: 'oneWay' } },
    '持仓模式（单向持仓）',
    '持仓模式（单向持仓）',
  ],
])(
  'describes a stored %s with its values, even if an earlier version of the app has stored it',
  async (kind, parameters, title, titleWithoutShown, earlierParameters) => {
    const titleOf = async (stored: unknown) => (await restoreLookUp(kind, stored))?.title();
    expect(await titleOf(parameters)).toBe(title);
    const withoutShown = JSON.stringify(parameters, (name, value) =>
      name === 'shown' ? undefined : value,
    );
    expect(await titleOf(earlierParameters ?? JSON.parse(withoutShown))).toBe(titleWithoutShown);
  },
);
