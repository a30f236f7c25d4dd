import { formatDecimal } from '@/lib/numbers';
import type { SignedInCall } from '../../../http/route';
import { dayFigures } from '../../../markets/dayFigures';
import { type Instrument, isOpen } from '../../../markets/Instrument';
import type { Say } from '.';
import { table } from './table';

const CHINESE_NAMES: readonly (readonly [zh: string, coin: string])[] = [
  ['比特币', 'BTC'],
  ['以太坊', 'ETH'],
  ['狗狗币', 'DOGE'],
  ['瑞波', 'XRP'],
];

const SHOWN = 5;

const signed = (rose: string) => (rose.startsWith('-') ? rose : `+${rose}`);

const priceOf = (pair: Instrument, price: string) => formatDecimal(price, pair.priceDecimals);

/** Returns the USDT pair of the coin that the question mentions. */
export function findMentionedPair({ exchange }: SignedInCall, question: string): Instrument | null {
  const words: readonly string[] = question.toUpperCase().match(/[A-Z0-9]+/g) ?? [];
  const [, translated] = CHINESE_NAMES.find(([zh]) => question.includes(zh)) ?? [];
  const isNamed = ({ coin, quote }: Instrument) =>
    quote === 'USDT' &&
    (coin.name === translated ||
      words.includes(coin.name) ||
      words.includes(coin.fullName.toUpperCase()) ||
      words.includes(`${coin.name}${quote}`));
  return exchange.markets.all('spot').find(isNamed) ?? null;
}

export function coinAnswer({ exchange }: SignedInCall, say: Say, pair: Instrument): string {
  const { close, high, low, rose, amount } = dayFigures(pair, exchange.now());
  const { name, fullName } = pair.coin;
  const price = `**${priceOf(pair, close)} USDT**`;
  const change = `**${signed(rose)}%**`;
  const isCalm = Math.abs(Number(rose)) < 2;
  return [
    `## ${fullName} (${name})`,
    say(
      '{name} stands at {price}, {change} within 24 hours.',
      '{name} 现价 {price}，24 小时涨跌 {change}。',
      { values: { name, price, change } },
    ),
    table(
      [say('24 hours', '24 小时'), 'USDT'],
      [
        [say('High', '最高'), priceOf(pair, high)],
        [say('Low', '最低'), priceOf(pair, low)],
        [say('Turnover', '成交额'), formatDecimal(amount, 0)],
      ],
    ),
    isCalm
      ? say('The market is calm at the moment.', '当前市场波动较小。')
      : say(
          'It moves a lot today. Before you trade:\n\n1. Keep your leverage low\n2. Set a stop loss',
          '今日波动较大，交易前请注意：\n\n1. 控制杠杆倍数\n2. 设置止损',
        ),
  ].join('\n\n');
}

export function marketAnswer({ exchange }: SignedInCall, say: Say): string {
  const now = exchange.now();
  const pairs = exchange.markets
    .all('spot')
    .filter((pair) => pair.quote === 'USDT' && isOpen(pair, now))
    .map((pair) => ({ pair, figures: dayFigures(pair, now) }))
    .sort((one, other) => Number(other.figures.rose) - Number(one.figures.rose));
  const rows = (list: typeof pairs) =>
    list.map(({ pair, figures: { close, rose } }) => [
      pair.coin.name,
      priceOf(pair, close),
      `${signed(rose)}%`,
    ]);
  const head = [say('Coin', '币种'), say('Price', '价格'), say('24 h', '24 小时')];
  return [
    `### ${say('Rising most', '涨幅榜')}`,
    table(head, rows(pairs.slice(0, SHOWN))),
    `### ${say('Falling most', '跌幅榜')}`,
    table(head, rows(pairs.slice(-SHOWN).reverse())),
  ].join('\n\n');
}
