import { loadQueries } from '../queries';

/** Tests draw what the app shows after its start. */
await loadQueries();
