/*
 * Ties the name of each slash command about agents to the function that carries it out. The
 * functions share one shape, taking the command's arguments and the place it was typed in, so a
 * caller can look one up by name and run it.
 */
import type { Carriers } from '../place';
import { carryCatchup } from './catchUp';
import { carryClear, carryCompact, carryModel } from './chat';
import { carryApprove, carryDecline } from './decisions';
import { carryHandoff, carryPlan } from './handingOver';
import { carryEvery } from './recurringJobs';
import { carryResume } from './resume';
import { carryStatusOf } from './statusOf';
import { carryStop } from './stop';
import { carryGrant, carryRemember } from './trust';

type Work = 'handoff' | 'plan' | 'every' | 'stop' | 'approve' | 'decline';
/**
 * `new` and `clear` are two names for the same act: both lead to `carryClear`.
 */
type Chat = 'new' | 'clear' | 'resume' | 'compact' | 'model';

export const agentCarriers: Carriers<Work | Chat | 'catchup' | 'status-of' | 'remember' | 'grant'> = {
  catchup: carryCatchup,
  'status-of': carryStatusOf,

  handoff: carryHandoff,
  plan: carryPlan,
  every: carryEvery,
  stop: carryStop,
  approve: carryApprove,
  decline: carryDecline,

  new: carryClear,
  clear: carryClear,
  resume: carryResume,
  compact: carryCompact,
  model: carryModel,

  remember: carryRemember,
  grant: carryGrant,
};
