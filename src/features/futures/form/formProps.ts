import type { FuturesOrderFormView } from './useFuturesOrderForm';

export interface FormProps {
  readonly form: FuturesOrderFormView;
}
