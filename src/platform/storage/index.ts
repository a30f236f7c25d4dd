export type { KeyValueBackend } from './KeyValueStore';
export {
  answerOfUser,
  forgetAnswersOf,
  forgetKeptAnswers,
  keepAnswer,
  keptAnswer,
  openKeptAnswers,
} from './keptAnswers';
export * from './stored';
export { type StoredChoice, storedChoice, useChoice } from './storedChoice';
