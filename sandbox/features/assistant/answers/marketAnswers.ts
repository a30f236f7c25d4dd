import { formatDecimal } from '@/lib/numbers';
import type { SignedInCall } from '../../../http/route';
import { dayFigures } from '../../../markets/dayFigures';
import { type Instrument, isOpen } from '../../../markets/Instrument';
import type { Translate } from '.';
import { markdownTable } from './markdownTable';

const CHINESE_NAMES: readonly (readonly [zh: string, coin: string])[] = [
  ['比特币', 'BTC'],
  ['以太坊', 'ETH'],
  ['狗狗币', 'DOGE'],
  ['瑞波', 'XRP'],
];

const MAX_ROWS = 5;

const withSign = (rose: string) => (rose.startsWith('-') ? rose : `+${rose}`);

const priceText = (pair: Instrument, price: string) => formatDecimal(price, pair.priceDecimals);

/** Returns the USDT pair of the coin that the question mentions. */
export function findMentionedPair({ exchange }: SignedInCall, question: string): Instrument | null {
  const words: readonly string[] = question.toUpperCase().match(/[A-Z0-9]+/g) ?? [];
  const [, coinName] = CHINESE_NAMES.find(([zh]) => question.includes(zh)) ?? [];
  const isMentioned = ({ coin, quote }: Instrument) =>
    quote === 'USDT' &&
    (coin.name === coinName ||
      words.includes(coin.name) ||
      words.includes(coin.fullName.toUpperCase()) ||
      words.includes(`${coin.name}${quote}`));
  return exchange.markets.all('spot').find(isMentioned) ?? null;
}

export function coinAnswer(
  { exchange }: SignedInCall,
  translate: Translate,
  pair: Instrument,
): string {
  const { close, high, low, rose, amount } = dayFigures(pair, exchange.now());
  const { name, fullName } = pair.coin;
  const price = `**${priceText(pair, close)} USDT**`;
  const change = `**${withSign(rose)}%**`;
  const isCalm = Math.abs(Number(rose)) < 2;
  return [
    `## ${fullName} (${name})`,
    translate(
      '{name} stands at {price}, {change} within 24 hours.',
      '{name} 现价 {price}，24 小时涨跌 {change}。',
      { values: { name, price, change } },
    ),
    markdownTable(
      [translate('24 hours', '24 小时'), 'USDT'],
      [
        [translate('High', '最高'), priceText(pair, high)],
        [translate('Low', '最低'), priceText(pair, low)],
        [translate('Turnover', '成交额'), formatDecimal(amount, 0)],
      ],
    ),
    isCalm
      ? translate('The market is calm at the moment.', '当前市场波动较小。')
      : translate(
          'It moves a lot today. Before you trade:\n\n1. Keep your leverage low\n2. Set a stop loss',
          '今日波动较大，交易前请注意：\n\n1. 控制杠杆倍数\n2. 设置止损',
        ),
  ].join('\n\n');
}

export function marketAnswer({ exchange }: SignedInCall, translate: Translate): string {
  const now = exchange.now();
  const pairs = exchange.markets
    .all('spot')
    .filter((pair) => pair.quote === 'USDT' && isOpen(pair, now))
    .map((pair) => ({ pair, figures: dayFigures(pair, now) }))
    .sort((one, other) => Number(other.figures.rose) - Number(one.figures.rose));
  const rows = (list: typeof pairs) =>
    list.map(({ pair, figures: { close, rose } }) => [
      pair.coin.name,
      priceText(pair, close),
      `${withSign(rose)}%`,
    ]);
  const head = [
    translate('Coin', '币种'),
    translate('Price', '价格'),
    translate('24 h', '24 小时'),
  ];
  return [
    `### ${translate('Rising most', '涨幅榜')}`,
    markdownTable(head, rows(pairs.slice(0, MAX_ROWS))),
    `### ${translate('Falling most', '跌幅榜')}`,
    markdownTable(head, rows(pairs.slice(-MAX_ROWS).reverse())),
  ].join('\n\n');
}
