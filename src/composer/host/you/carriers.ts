/*
 * Pairs five built-in commands with their carriers; the type demands an entry for each name
 * listed.
 */
import type { Carriers } from '../place';
import { carryAway } from './away';
import { carryDnd, carryStatus } from './status';
import { carryRemind, carryTodo } from './tasks';

export const youCarriers: Carriers<'todo' | 'remind' | 'status' | 'dnd' | 'away'> = {
  todo: carryTodo,
  remind: carryRemind,
  status: carryStatus,
  dnd: carryDnd,
  away: carryAway,
};
