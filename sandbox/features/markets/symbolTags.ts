import type { CoinTag } from '../../markets/coins';
import type { Instrument } from '../../markets/Instrument';

const TAGS: readonly [CoinTag, string][] = [
  ['layer1', 'Layer 1'],
  ['layer2', 'Layer 2'],
  ['defi', 'DeFi'],
  ['meme', 'Meme'],
  ['ai', 'AI'],
  ['storage', 'Storage'],
  ['gaming', 'Gaming'],
];

/** Groups the symbols by quote coin and by tag, such as "DeFi". */
export function symbolTags(instruments: readonly Instrument[]) {
  const quotes = [...new Set(instruments.map((instrument) => instrument.quote))];
  return quotes.map((quote) => ({
    quote,
    tags: TAGS.map(([tag, tagName], index) => ({
      id: index + 1,
      tagName,
      icon: null,
      sort: index + 1,
      ctime: '2024-01-01 00:00:00',
      symbols: instruments
        .filter((instrument) => instrument.quote === quote && instrument.coin.tag === tag)
        .map((instrument) => `${instrument.coin.name}-${quote}`),
    })).filter((tag) => tag.symbols.length > 0),
  }));
}
