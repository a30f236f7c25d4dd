import { integer, list, optional, record, text } from '@/lib/read';

/** A theme such as "DeFi", with the symbols that belong to it. */
export interface SymbolTag {
  readonly id: number;
  readonly tagName: string;
  readonly icon: string | null;
  readonly symbols: readonly string[];
}

export interface QuoteTagGroup {
  readonly quote: string;
  readonly tags: readonly SymbolTag[];
}

/** Stands before the themes and shows everything. */
export const EVERY_TAG: SymbolTag = { id: -1, tagName: '', icon: null, symbols: [] };

const readTag = record<SymbolTag>({
  id: optional(integer, -1),
  tagName: optional(text, ''),
  icon: optional(text),
  symbols: optional(list(text), []),
});

const readGroup = record<QuoteTagGroup>({
  quote: optional(text, ''),
  tags: optional(list(readTag), []),
});

export const readTagGroups = record<{ list: readonly QuoteTagGroup[] }>({
  list: optional(list(readGroup), []),
});
