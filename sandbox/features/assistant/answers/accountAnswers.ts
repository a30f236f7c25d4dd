import { formatDecimal } from '@/lib/numbers';
import type { SignedInCall } from '../../../http/route';
import { totalOf, WALLETS } from '../../../ledger/Ledger';
import { holdingsIn, sumWorth } from '../../assets/accounts/worth';
import { unrealisedProfitOf } from '../../futures/account/money';
import { multiplierOf } from '../../futures/contracts';
import { futuresAccountOf } from '../../futures/FuturesAccount';
import { spotOrdersOf } from '../../spot/SpotOrders';
import type { Translate } from '.';
import { markdownTable } from './markdownTable';

const MAX_ROWS = 8;
const trimmed = { trimZeros: true };

/** Lists the user's balances, most valuable first. */
export function balanceAnswer({ exchange, account }: SignedInCall, translate: Translate): string {
  const holdings = [...holdingsIn(exchange, account, WALLETS)]
    .filter(([, balance]) => !totalOf(balance).isZero())
    .sort(([, one], [, other]) => other.usdt.cmp(one.usdt));
  const total = formatDecimal(sumWorth(holdings.map(([, balance]) => balance)).usdt, 2);
  if (holdings.length === 0) return translate('You have no assets yet.', '您当前还没有资产。');
  return [
    translate('All your accounts together are worth {total}.', '您所有账户的总资产约为 {total}。', {
      values: { total: `**${total} USDT**` },
    }),
    markdownTable(
      [translate('Coin', '币种'), translate('Amount', '数量'), 'USDT'],
      holdings
        .slice(0, MAX_ROWS)
        .map(([coin, balance]) => [
          coin,
          formatDecimal(totalOf(balance), 8, trimmed),
          formatDecimal(balance.usdt, 2),
        ]),
    ),
  ].join('\n\n');
}

export function positionAnswer({ exchange, account }: SignedInCall, translate: Translate): string {
  const futuresAccount = futuresAccountOf(exchange, account);
  if (futuresAccount.positions.length === 0) {
    return translate('You hold no positions at the moment.', '您当前没有持仓。');
  }
  const rows = futuresAccount.positions.map((position) => {
    const { contract, contracts, side, leverage } = position;
    const profit = unrealisedProfitOf(futuresAccount, position);
    return [
      `${contract.symbol} ${translate(side === 'long' ? 'long' : 'short', side === 'long' ? '多' : '空')} ${leverage}X`,
      formatDecimal(contracts.times(multiplierOf(contract)), 8, trimmed),
      `${profit.isNegative() ? '' : '+'}${formatDecimal(profit, 2)}`,
    ];
  });
  const head = [
    translate('Position', '仓位'),
    translate('Size', '数量'),
    translate('Profit (USDT)', '盈亏 (USDT)'),
  ];
  const advice = translate(
    'For the risk of each, choose **Account health scan** from the menu.',
    '想了解每个仓位的风险，请在菜单中选择**账户健康扫描**。',
  );
  return `${markdownTable(head, rows)}\n\n${advice}`;
}

export function orderAnswer({ exchange, account }: SignedInCall, translate: Translate): string {
  // Only open orders have a frozen amount.
  const spot = spotOrdersOf(exchange)
    .ordersOf(account.uid)
    .filter(({ frozen }) => !frozen.isZero())
    .map(({ pair, side, price, volume }) => [
      `${translate('Spot', '现货')} ${pair.symbol}`,
      side === 'BUY' ? translate('Buy', '买入') : translate('Sell', '卖出'),
      price ? formatDecimal(price, pair.priceDecimals) : translate('Market', '市价'),
      volume ? formatDecimal(volume, 8, trimmed) : '--',
    ]);
  const futures = futuresAccountOf(exchange, account)
    .openOrders()
    .map(({ contract, buys, price, contracts }) => [
      `${translate('Futures', '合约')} ${contract.symbol}`,
      buys ? translate('Buy', '买入') : translate('Sell', '卖出'),
      price ? formatDecimal(price, contract.priceDecimals) : translate('Market', '市价'),
      formatDecimal(contracts.times(multiplierOf(contract)), 8, trimmed),
    ]);
  const rows = [...spot, ...futures];
  if (rows.length === 0) return translate('You have no open orders.', '您当前没有未成交委托。');
  const head = [
    translate('Market', '市场', { as: 'market place' }),
    translate('Side', '方向'),
    translate('Price', '价格'),
    translate('Amount', '数量'),
  ];
  return markdownTable(head, rows);
}
