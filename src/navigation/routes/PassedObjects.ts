/**
 * Types of the records that one page passes to another, by the name of the argument. Each feature
 * adds its own types, so that both pages are type-checked:
 *
 *   declare module '@/navigation/routes/PassedObjects' {
 *     interface PassedObjects { notice: Notice }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: features add their records
export interface PassedObjects {}

export type PassedObject<Name extends string> = Name extends keyof PassedObjects
  ? PassedObjects[Name]
  : object;
