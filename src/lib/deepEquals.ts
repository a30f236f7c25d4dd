/** Equal content counts as the same value: filters, selected states, lists of records. */
export { dequal as deepEquals } from 'dequal';
