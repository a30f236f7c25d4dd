import type { ServerText } from '../../http/inLanguage';
import type { FiatCurrency } from '../markets/spotInfo';

export const PROVIDER = { name: 'AlchemyPay', logo: '', status: 1 } as const;

/** Payment method for one currency. */
export interface PaymentMethod {
  readonly id: number;
  readonly currency: FiatCurrency;
  /** Unique only within its currency. */
  readonly code: string;
  readonly name: ServerText;
  /** Maximum of one payment, in dollars. */
  readonly max: number;
  /** Coins that can be bought with this method. Not set if all can. */
  readonly coins?: readonly string[];
}

const CARD: ServerText = { en: 'Credit card', zh: '信用卡' };
const TRANSFER: ServerText = { en: 'Bank transfer', zh: '银行转账' };
const WALLET: ServerText = { en: 'Phone wallet', zh: '手机钱包' };

export const PAYMENT_METHODS: readonly PaymentMethod[] = [
  { id: 1, currency: 'EUR', code: '10001', name: CARD, max: 1000 },
  { id: 2, currency: 'EUR', code: '30001', name: TRANSFER, max: 20_000 },
  { id: 3, currency: 'USD', code: '10001', name: CARD, max: 1000 },
  { id: 4, currency: 'USD', code: '30002', name: TRANSFER, max: 10_000 },
  { id: 5, currency: 'VND', code: '20001', name: TRANSFER, max: 2000, coins: ['USDT', 'USDC'] },
  { id: 6, currency: 'JPY', code: '10001', name: CARD, max: 1000 },
  { id: 7, currency: 'BRL', code: '20003', name: { en: 'PIX', zh: 'PIX' }, max: 3000 },
  // These methods need the phone's own wallet, which the app doesn't support.
  { id: 8, currency: 'USD', code: '501', name: WALLET, max: 1000 },
  { id: 9, currency: 'USD', code: '701', name: WALLET, max: 1000 },
];

/** Coin that the provider sells, on one of its networks. */
export interface Offer {
  readonly id: number;
  readonly coin: string;
  /** Name of the network at the provider. */
  readonly network: string;
  /** Name of the network at the exchange. */
  readonly chain: string;
  readonly decimals: number;
  /** Network fee and minimum payment, in dollars. */
  readonly networkFee: string;
  readonly min: number;
  readonly isOpen?: boolean;
}

/** For the order of the arguments, see `offer` below. */
export const OFFERS: readonly Offer[] = [
  offer(1, 'USDT', 'ETH', 'ERC20', 6, '5', 30),
  offer(2, 'USDT', 'TRX', 'TRC20', 6, '1', 10),
  offer(3, 'USDT', 'BSC', 'BEP20', 6, '0.3', 10),
  offer(4, 'USDC', 'ETH', 'ERC20', 6, '5', 30),
  offer(5, 'USDC', 'SOL', 'SOL', 6, '0.1', 10),
  offer(6, 'BTC', 'BTC', 'BTC', 8, '3', 50),
  offer(7, 'ETH', 'ETH', 'ERC20', 8, '4', 30),
  offer(8, 'ETH', 'BSC', 'BEP20', 8, '0.3', 10),
  offer(9, 'SOL', 'SOL', 'SOL', 8, '0.1', 10),
  offer(10, 'TRX', 'TRX', 'TRC20', 6, '0.2', 10),
  offer(11, 'XRP', 'XRP', 'XRP', 6, '0.1', 10),
  { ...offer(12, 'DOGE', 'BSC', 'BEP20', 8, '0.3', 10), isOpen: false },
];

function offer(
  id: number,
  coin: string,
  network: string,
  chain: string,
  decimals: number,
  networkFee: string,
  min: number,
): Offer {
  return { id, coin, network, chain, decimals, networkFee, min };
}

export const findOffer = (coin: string, network: string) =>
  OFFERS.find(
    (offered) => offered.coin === coin && offered.network === network && offered.isOpen !== false,
  );

export const findPaymentMethod = (currency: string, code: string) =>
  PAYMENT_METHODS.find((method) => method.currency === currency && method.code === code);

export const canBuyCoin = ({ coins }: PaymentMethod, { coin }: Offer) =>
  !coins || coins.includes(coin);
