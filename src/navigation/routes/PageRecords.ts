/**
 * Records that one page hands to the next, by the name they have among the page's arguments.
 * The feature that owns a record adds its type, so that both pages are checked:
 *
 *   declare module '@/navigation/routes/PageRecords' {
 *     interface PageRecords { notice: Notice }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: features fill it
export interface PageRecords {}

export type PageRecord<Name extends string> = Name extends keyof PageRecords
  ? PageRecords[Name]
  : object;
