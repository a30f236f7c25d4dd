/*
 * Shared props of the form's parts: the view that useFuturesOrderForm builds.
 */
import type { FuturesOrderFormView } from './useFuturesOrderForm';

export interface FuturesFormProps {
  readonly view: FuturesOrderFormView;
}
