/** Compares values by content, for example filters, selected states and lists of records. */
export { dequal as deepEquals } from 'dequal';
