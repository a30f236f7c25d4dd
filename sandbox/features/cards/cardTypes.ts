import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { defineExchangeState } from '../state';

export interface CardType {
  /** The app expects the personal card to have ID 2. */
  readonly id: number;
  readonly name: string;
  readonly organization: 'Visa' | 'Mastercard';
  readonly bin: string;
  readonly isPersonal: boolean;
  readonly currency: string;
  /** Top-up fee in percent. The amounts below are in USDT. */
  feeRate: Decimal;
  price: Decimal;
  /** Minimum of the first top-up. 0 if the card doesn't need one. */
  readonly firstTopUpMin: Decimal;
  /** Minimum and maximum of a top-up. */
  readonly min: Decimal;
  readonly max: Decimal;
  readonly merchants: readonly string[];
  readonly notice: ServerText;
}

export const MAX_CARDS = 3;

const SHOPS = ['Google Pay', 'Apple Pay', 'Amazon', 'PayPal', 'AliExpress', 'Booking', 'Netflix'];
const TOOLS = ['Google Ads', 'Meta', 'OpenAI', 'GitHub', 'Shopify', 'Zoom', 'Amazon', 'LinkedIn'];

const costsAndLimits = (values: Record<'feeRate' | 'price' | 'firstTopUpMin' | 'max', number>) => ({
  feeRate: new Decimal(values.feeRate),
  price: new Decimal(values.price),
  firstTopUpMin: new Decimal(values.firstTopUpMin),
  min: new Decimal(10),
  max: new Decimal(values.max),
});

const NOTICE: ServerText = {
  en: 'Payments in other currencies bear a fee. Cash can’t be withdrawn.',
  zh: '非美元交易将收取货币转换费，不支持提取现金。',
};

/** Shared by the shop, the application forms and the user's cards. */
export const cardTypesOf = defineExchangeState('card types', (): readonly CardType[] => [
  {
    id: 1,
    name: 'Business',
    organization: 'Visa',
    bin: '40000012',
    isPersonal: false,
    currency: 'USD',
    ...costsAndLimits({ feeRate: 1.5, price: 10, firstTopUpMin: 50, max: 10_000 }),
    merchants: TOOLS,
    notice: NOTICE,
  },
  {
    id: 2,
    name: 'Personal',
    organization: 'Mastercard',
    bin: '22230099',
    isPersonal: true,
    currency: 'USD',
    ...costsAndLimits({ feeRate: 1, price: 15, firstTopUpMin: 20, max: 5000 }),
    merchants: [...SHOPS, 'Spotify', 'Uber', 'Airbnb', 'Steam'],
    notice: NOTICE,
  },
  {
    id: 3,
    name: 'Advertising',
    organization: 'Mastercard',
    bin: '22230077',
    isPersonal: false,
    currency: 'USD',
    ...costsAndLimits({ feeRate: 2.25, price: 5, firstTopUpMin: 0, max: 50_000 }),
    merchants: TOOLS.slice(0, 4),
    notice: NOTICE,
  },
]);

/** Application forms identify a card type by a different number than the shop. */
const TYPE_NUMBER_OFFSET = 100;
const typeNumberOf = ({ id }: CardType) => TYPE_NUMBER_OFFSET + id;

export const findTypeByNumber = (exchange: Exchange, number: unknown) =>
  cardTypesOf(exchange).find((type) => typeNumberOf(type) === number);

/** Returns the terms that the shop, the application forms and the user's cards have in common. */
export const cardTermsOf = (type: CardType) => ({
  cardTypeId: typeNumberOf(type),
  cardType: 1,
  organization: type.organization,
  openRecharge: 1,
  openFirstRecharge: type.firstTopUpMin.gt(0) ? 1 : 0,
  feeRate: type.feeRate.toString(),
  firstRechargePrice: type.firstTopUpMin.toString(),
  openCardAmount: type.price.toString(),
  rechargeMinAmount: type.min.toString(),
  rechargeMaxAmount: type.max.toString(),
});
