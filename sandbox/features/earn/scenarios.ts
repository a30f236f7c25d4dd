import { badParameter } from '../../http/readBody';
import type { Scenario } from '../../scenarios/Scenario';
import { consentOf, offerOf } from './consent';
import { productWith } from './products';
import { REFUSED, SLOW } from './redeem';

export const earnScenarios: readonly Scenario[] = [
  {
    name: 'earn',
    about:
      'Earn products are offered, or not, and all users have agreed to their risks, or not yet: { "offered": true, "agreed": false }.',
    begin(exchange, { offered = true, agreed = true }) {
      offerOf(exchange).isOpen = offered === true;
      for (const account of exchange.accounts.all())
        consentOf(exchange, account).isGiven = agreed === true;
    },
  },
  {
    name: 'earn product closed',
    about: 'A product is over, from now on: { "productId": "1001" }.',
    begin(exchange, { productId = '1001' }) {
      const product = productWith(exchange, productId);
      if (!product) throw badParameter('productId');
      product.closesAt = exchange.now();
    },
  },
  { name: REFUSED, about: 'Nothing can be redeemed from earn products.', begin() {} },
  { name: SLOW, about: 'What is redeemed from earn products arrives a minute later.', begin() {} },
];
