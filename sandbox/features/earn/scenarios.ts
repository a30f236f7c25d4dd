import { badParameter } from '../../http/readBody';
import type { Scenario } from '../../scenarios/Scenario';
import { consentOf, earnAvailabilityOf } from './consent';
import { findProduct } from './products';
import { REFUSED_REDEMPTION, SLOW_REDEMPTION } from './redeem';

export const earnScenarios: readonly Scenario[] = [
  {
    name: 'earn',
    about:
      'Sets whether earn products are offered, and whether all users have accepted their risks: { "offered": true, "agreed": false }.',
    begin(exchange, { offered = true, agreed = true }) {
      earnAvailabilityOf(exchange).isOpen = offered === true;
      for (const account of exchange.accounts.all())
        consentOf(exchange, account).isGiven = agreed === true;
    },
  },
  {
    name: 'earn product closed',
    about: 'Closes an earn product: { "productId": "1001" }.',
    begin(exchange, { productId = '1001' }) {
      const product = findProduct(exchange, productId);
      if (!product) throw badParameter('productId');
      product.closesAt = exchange.now();
    },
  },
  { name: REFUSED_REDEMPTION, about: 'Refuses to redeem earn products.', begin() {} },
  { name: SLOW_REDEMPTION, about: 'Redeemed earn products arrive one minute later.', begin() {} },
];
