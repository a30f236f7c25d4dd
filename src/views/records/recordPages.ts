import type { ComponentType } from 'react';
import { markSettled, trackScriptLoad } from '@/lib/scriptLoading';
import type { RecordKind } from './recordKinds';

export interface RecordPageProps {
  /** Tab that is open first, or the coin whose records are listed. */
  readonly initialTabOrCoin?: string | undefined;
  /** Kind of orders that this tab shows first. */
  readonly initialOrderKind?: string | undefined;
}

type RecordPage = ComponentType<RecordPageProps>;

/**
 * Record pages of a feature, loaded on demand: `{ spotOrders: async () => (await import(…)).… }`.
 */
export type RecordPages = Readonly<Partial<Record<RecordKind, () => Promise<RecordPage>>>>;

const loaders: Partial<Record<RecordKind, () => Promise<RecordPage>>> = {};
const loaded = new Map<RecordKind, Promise<RecordPage>>();

export function provideRecordPages(...features: readonly RecordPages[]) {
  for (const pages of features) Object.assign(loaders, pages);
}

export const hasRecordPage = (kind: RecordKind) => loaders[kind] !== undefined;

export function loadRecordPage(kind: RecordKind): Promise<RecordPage> {
  const load = loaders[kind];
  if (!load) throw new Error(`Unknown record page: ${kind}`);
  const page = loaded.get(kind) ?? trackScriptLoad(markSettled(load()));
  loaded.set(kind, page);
  return page;
}

/** Makes the next call load the page again, after it has failed. */
export const forgetRecordPage = (kind: RecordKind) => void loaded.delete(kind);
