import { COINS, type Coin, type CoinTag } from './coins';
import { randomFrom } from './random';

const TAGS: readonly CoinTag[] = ['layer2', 'defi', 'meme', 'ai', 'storage', 'gaming'];
const CONSONANTS = 'BDFGKLMNPRSTVZ';
const VOWELS = 'AEIOU';

/** Returns invented coins, to fill the market lists. */
export function inventCoins(count: number): Coin[] {
  const random = randomFrom(600);
  const pick = <Item>(items: ArrayLike<Item>) => items[Math.floor(random() * items.length)] as Item;
  const taken = new Set(COINS.map((coin) => coin.name));
  const coins: Coin[] = [];
  while (coins.length < count) {
    const name =
      pick(CONSONANTS) + pick(VOWELS) + pick(CONSONANTS) + (random() < 0.6 ? pick(VOWELS) : '');
    if (taken.has(name)) continue;
    taken.add(name);
    coins.push({
      name,
      showName: name,
      fullName: name.charAt(0) + name.slice(1).toLowerCase(),
      price: 10 ** (random() * 9 - 7),
      turnover: 0.05 + random() ** 4 * 8,
      tag: pick(TAGS),
    });
  }
  return coins;
}
