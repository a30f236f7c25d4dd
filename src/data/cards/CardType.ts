import {
  decimalZeroIfMissing,
  lenientList,
  optional,
  orElse,
  record,
  scalarText,
  text,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';

/** Terms of a card type, with the exchange's field names. Numbers that can't be read are null. */
export const cardTermReaders = {
  /**
   * Identifies the card type in applications. Differs from `id`, its number in the card shop. "-1"
   * if the exchange doesn't send it.
   */
  cardTypeId: optional(scalarText, '-1'),
  /** Payment network, such as "VISA". */
  organization: textOrEmpty,
  cardName: textOrEmpty,
  cardBin: textOrEmpty,
  /** Pattern of the card numbers, only for display. */
  cardNumber: textOrEmpty,
  /** Fee for a top-up, in percent of its amount. */
  feeRate: decimalZeroIfMissing,
  /** Price of the card. */
  openCardAmount: decimalZeroIfMissing,
  /** 1 if the card has to be topped up when it is opened. */
  openFirstRecharge: wholeNumber,
  /** Minimum amount of the first top-up. */
  firstRechargePrice: decimalZeroIfMissing,
  rechargeMinAmount: decimalZeroIfMissing,
  rechargeMaxAmount: decimalZeroIfMissing,
  /** Names of shops and services that accept the card. */
  supportSceneList: orElse(lenientList(text), []),
  /** "B2C" for personal cards, "B2B" for business cards. */
  cardModel: textOrEmpty,
};

export const readCardType = record({ id: scalarText, ...cardTermReaders });

export type CardType = ReturnType<typeof readCardType>;

/**
 * Returns whether this is a personal card. Applicants also have to send identity documents for it.
 */
export const isPersonalCardType = ({ cardModel }: Pick<CardType, 'cardModel'>) =>
  cardModel.toUpperCase() === 'B2C';
