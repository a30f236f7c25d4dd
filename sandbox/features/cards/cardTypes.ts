import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { exchangeState } from '../state';

/** A kind of card that the exchange sells. */
export interface CardType {
  /** Number 2 is the personal card. */
  readonly id: number;
  readonly name: string;
  readonly organization: 'Visa' | 'Mastercard';
  readonly bin: string;
  readonly isPersonal: boolean;
  readonly currency: string;
  /** In percent; the rest is in USDT. */
  feeRate: Decimal;
  price: Decimal;
  /** Of the first top-up: 0 for a card that needs none. */
  readonly firstLeast: Decimal;
  readonly least: Decimal;
  readonly most: Decimal;
  readonly scenes: readonly string[];
  readonly notice: ServerText;
}

export const MOST_CARDS = 3;

const SHOPS = ['Google Pay', 'Apple Pay', 'Amazon', 'PayPal', 'AliExpress', 'Booking', 'Netflix'];
const TOOLS = ['Google Ads', 'Meta', 'OpenAI', 'GitHub', 'Shopify', 'Zoom', 'Amazon', 'LinkedIn'];

const amounts = (feeRate: string, price: number, firstLeast: number, most: number) => ({
  feeRate: new Decimal(feeRate),
  price: new Decimal(price),
  firstLeast: new Decimal(firstLeast),
  least: new Decimal(10),
  most: new Decimal(most),
});

const NOTICE: ServerText = {
  en: 'Payments in other currencies bear a fee. Cash can’t be withdrawn.',
  zh: '非美元交易将收取货币转换费，不支持提取现金。',
};

/** One table for the shop, the forms and the cards themselves. */
export const cardTypesOf = exchangeState('card types', (): readonly CardType[] => [
  {
    id: 1,
    name: 'Business',
    organization: 'Visa',
    bin: '40000012',
    isPersonal: false,
    currency: 'USD',
    ...amounts('1.5', 10, 50, 10_000),
    scenes: TOOLS,
    notice: NOTICE,
  },
  {
    id: 2,
    name: 'Personal',
    organization: 'Mastercard',
    bin: '22230099',
    isPersonal: true,
    currency: 'USD',
    ...amounts('1', 15, 20, 5000),
    scenes: [...SHOPS, 'Spotify', 'Uber', 'Airbnb', 'Steam'],
    notice: NOTICE,
  },
  {
    id: 3,
    name: 'Advertising',
    organization: 'Mastercard',
    bin: '22230077',
    isPersonal: false,
    currency: 'USD',
    ...amounts('2.25', 5, 0, 50_000),
    scenes: TOOLS.slice(0, 4),
    notice: NOTICE,
  },
]);

/** Forms name a card type by another number than the shop does. */
const TYPE_NUMBER = 100;
const typeNumberOf = ({ id }: CardType) => TYPE_NUMBER + id;

export const typeWithNumber = (exchange: Exchange, number: unknown) =>
  cardTypesOf(exchange).find((type) => typeNumberOf(type) === number);

/** What the shop, the forms and the user's cards say alike. */
export const termsOf = (type: CardType) => ({
  cardTypeId: typeNumberOf(type),
  cardType: 1,
  organization: type.organization,
  openRecharge: 1,
  openFirstRecharge: type.firstLeast.gt(0) ? 1 : 0,
  feeRate: type.feeRate.toString(),
  firstRechargePrice: type.firstLeast.toString(),
  openCardAmount: type.price.toString(),
  rechargeMinAmount: type.least.toString(),
  rechargeMaxAmount: type.most.toString(),
});
