import type { ComponentType } from 'react';
import { markSettled, noteWait } from '@/lib/markSettled';
import type { RecordKind } from './recordKinds';

export interface RecordPageProps {
  /** The tab on which the page opens, or the coin that it lists. */
  readonly first?: string | undefined;
  /** The kind of records with which that tab begins. */
  readonly listed?: string | undefined;
}

type RecordPage = ComponentType<RecordPageProps>;

/** What a feature exports for its records: `{ spotOrders: async () => (await import(…)).… }`. */
export type RecordPages = Readonly<Partial<Record<RecordKind, () => Promise<RecordPage>>>>;

const loaders: Partial<Record<RecordKind, () => Promise<RecordPage>>> = {};
const loaded = new Map<RecordKind, Promise<RecordPage>>();

export function provideRecordPages(...features: readonly RecordPages[]) {
  for (const pages of features) Object.assign(loaders, pages);
}

export const hasRecordPage = (kind: RecordKind) => loaders[kind] !== undefined;

export function loadRecordPage(kind: RecordKind): Promise<RecordPage> {
  const load = loaders[kind];
  if (!load) throw new Error(`no page for ${kind}`);
  const page = loaded.get(kind) ?? noteWait(markSettled(load()));
  loaded.set(kind, page);
  return page;
}

/** The next call loads the page anew. */
export const forgetRecordPage = (kind: RecordKind) => void loaded.delete(kind);
