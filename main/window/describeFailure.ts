import { errorMessage } from '../../shared/errorMessage'
import { StartFailure } from '../desktop/StartFailure'
import { isDiskFull } from '../files/errorCode'
import { libelleNatif } from '../texts'

/** What the error box says when the program cannot start or show its window. */
export function describeFailure(failure: unknown): string {
  if (failure instanceof StartFailure) return libelleNatif(failure.reason, failure.values)
  return isDiskFull(failure) ? libelleNatif('diskFull') : errorMessage(failure)
}
