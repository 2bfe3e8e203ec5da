/*
 * Builds the server's routing table by letting each subsystem add its own calls to one Router. The
 * imported functions do nothing for the server until they stand in the list, which allRoutes walks
 * from top to bottom. Host asks for the table once, when it is constructed, and keeps it through
 * every reset; handlers get the current world with each call instead. State that should vanish
 * with a reset therefore belongs to the world or to its spaces, as perSpace arranges, and not to
 * variables set up during registration.
 */
import { apiTokenRoutes } from './account/apiTokenRoutes';
import { auditRoutes } from './account/audit';
import { deviceRoutes } from './account/devices';
import { emojiRoutes } from './account/emoji';
import { leavingRoutes } from './account/leaving';
import { profileRoutes } from './account/profile';
import { settingsRoutes } from './account/settings';
import { signInRoutes } from './account/signIn';
import { workspaceRoutes } from './account/workspaces';
import { agentRoutes } from './agents/agentRoutes';
import { capabilityRequestRoutes } from './agents/capabilityRequests';
import { chatSetupRoutes } from './agents/chatSetup';
import { computerRoutes } from './agents/computers';
import { followupRoutes } from './agents/followups';
import { grantRoutes } from './agents/grants';
import { heldKnowledgeRoutes } from './agents/heldKnowledge';
import { memoryRoutes } from './agents/memory';
import { runRoutes } from './agents/runRoutes';
import { standInRoutes } from './agents/standIns';
import { toolRoutes } from './agents/tools';
import { transferRoutes } from './agents/transfers';
import { versionRoutes } from './agents/versions';
import { askRoutes } from './asks/routes';
import { agentRequestRoutes } from './commands/agentRequests';
import { catalogRoutes } from './commands/catalog';
import { catchUpRoutes } from './commands/catchUp';
import { exportRoutes } from './commands/export';
import { privateAnswerRoutes } from './commands/privateAnswers';
import { relayCommandRoutes } from './commands/relayCommands';
import { agentChatRoutes } from './conversations/agentChats';
import { directMessageRoutes } from './conversations/directMessages';
import { guidelineRoutes } from './conversations/guidelines';
import { lifecycleRoutes } from './conversations/lifecycle';
import { roomRoutes } from './conversations/rooms';
import { conversationRoutes } from './conversations/routes';
import { visitingAgentRoutes } from './conversations/visitingAgents';
import { discussionRoutes } from './files/discussion';
import { fileRoutes } from './files/routes';
import { versionRoutes as fileVersionRoutes } from './files/versions';
import { Router } from './http/router';
import { inboxRoutes } from './inbox/routes';
import { appRoutes } from './integrations/apps/routes';
import { automationRoutes } from './integrations/automations/routes';
import { connectionRoutes } from './integrations/connections';
import { feedSourceRoutes } from './integrations/feedSources';
import { feedRoutes } from './integrations/feeds';
import { githubRoutes } from './integrations/github';
import { githubPeopleRoutes } from './integrations/githubPeople';
import { relayCareRoutes } from './integrations/relayCare';
import { relayRoutes } from './integrations/relays';
import { knowledgeRoutes } from './knowledge/routes';
import { huddleRoutes } from './meetings/huddleRoutes';
import { meetingRoutes } from './meetings/routes';
import { blockRoutes } from './messages/blocks';
import { pinRoutes } from './messages/pins';
import { pollRoutes } from './messages/polls';
import { relayActionRoutes } from './messages/relayActions';
import { messageRoutes } from './messages/routes';
import { scheduledRoutes } from './messages/scheduled';
import { searchRoutes } from './messages/search';
import { projectRoutes } from './projects/routes';
import { fileLinkRoutes } from './publicLinks/fileLinks';
import { linkRoutes } from './publicLinks/linkRoutes';
import { threadLinkRoutes } from './publicLinks/threadLinks';
import { usageRoutes } from './usage/routes';
import { codeRoutes } from './work/codeRoutes';
import { agentWork } from './work/handingOver';
import { handOffRoutes } from './work/handOffRoutes';
import { taskLinkRoutes } from './work/links';
import { taskListRoutes } from './work/lists';
import { planningRoutes } from './work/planningRoutes';
import { reporterRoutes } from './work/reporters';
import { taskRoutes } from './work/routes';
import { taskCards } from './work/taskCards';

/** Everything that adds calls to the server. A new subsystem is a folder of its own and one line here. */
const SUBSYSTEMS: ((routes: Router) => void)[] = [
  signInRoutes,
  profileRoutes,
  workspaceRoutes,
  leavingRoutes,
  settingsRoutes,
  emojiRoutes,
  deviceRoutes,
  apiTokenRoutes,
  auditRoutes,

  conversationRoutes,
  roomRoutes,
  directMessageRoutes,
  visitingAgentRoutes,
  agentChatRoutes,
  lifecycleRoutes,
  guidelineRoutes,

  messageRoutes,
  blockRoutes,
  relayActionRoutes,
  pinRoutes,
  pollRoutes,
  scheduledRoutes,
  searchRoutes,
  fileRoutes,
  discussionRoutes,
  fileVersionRoutes,
  threadLinkRoutes,
  fileLinkRoutes,
  linkRoutes,

  meetingRoutes,
  huddleRoutes,

  agentRoutes,
  runRoutes,
  memoryRoutes,
  grantRoutes,
  toolRoutes,
  transferRoutes,
  versionRoutes,
  chatSetupRoutes,
  standInRoutes,
  heldKnowledgeRoutes,
  capabilityRequestRoutes,
  followupRoutes,
  computerRoutes,
  askRoutes,

  usageRoutes,

  inboxRoutes,

  appRoutes,
  automationRoutes,
  connectionRoutes,
  relayRoutes,
  relayCareRoutes,
  feedSourceRoutes,
  feedRoutes,
  githubRoutes,
  githubPeopleRoutes,

  catalogRoutes,
  catchUpRoutes,
  privateAnswerRoutes,
  agentRequestRoutes,
  relayCommandRoutes,
  exportRoutes,

  knowledgeRoutes,

  projectRoutes,
  taskListRoutes,
  taskRoutes,
  taskLinkRoutes,
  handOffRoutes,
  planningRoutes,
  codeRoutes,
  agentWork,
  reporterRoutes,
  taskCards,
];

/**
 * Gives a complete table or throws; nothing is remembered between calls. Host runs this in a field
 * initialiser, before its constructor body creates the HTTP server, so the routes are in place
 * before the first request can arrive. A subsystem registered later than this would need access to
 * that same Router.
 */
export function allRoutes(): Router {
  // A Router of its own for each caller. Two servers in one process, as tests may start, then
  // share no table, and the second does not register its routes on top of the first one's.
  const routes = new Router();
  // Registration is synchronous: the functions return nothing that is waited for, so each must add
  // its routes before it returns. If one throws, the loop ends and so does the construction of
  // Host; startServer then rejects, and no server runs with half of its calls.
  for (const register of SUBSYSTEMS) register(routes);
  // Host looks up each call here by method and path. No match becomes a 404, the answer 'method'
  // becomes a 405, and a found route brings its params, its access level and perhaps a feature
  // that the workspace must have.
  return routes;
}
