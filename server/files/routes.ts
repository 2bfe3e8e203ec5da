/*
 * Registers the calls for sending, listing, previewing, viewing, deleting and transcribing files.
 * Those that name a file look it up through `openable` with the calling member before they do
 * anything with it. Ordinary files and clips are sent through the same `upload`, which checks the
 * request, stores the files, posts the message and then binds the files to it. That order matters,
 * as the message needs the attachments and the files need the message's id.
 */
import type { MessageRecord } from '#/core/records/messages';
import { writable } from '../conversations/conversations';
import { badRequest, conflict, forbidden, tooBig } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { checkedBody, post, threadIn } from '../messages/posting';
import { fileFor, openable, owns } from './access';
import { clipFrom, transcribe } from './clips';
import { attachmentOf, bind, currentOf, storeFile } from './files';
import { listFiles } from './listing';
import { deleteFile } from './removal';
import { shareAgain } from './sharing';
import { bytesAt } from './store';

/**
 * Counted in UTF-16 units of the decoded text, not in bytes.
 */
const PREVIEW_CHARACTERS = 64 * 1024;

export function fileRoutes(routes: Router): void {
  routes.member('POST /api/rooms/:roomId/files', (call) => upload(call, false));
  routes.member('POST /api/rooms/:roomId/clips', (call) => upload(call, true));

  routes.member('GET /api/files', ({ space, me, query }) => listFiles(space, me, query));

  routes.member('GET /api/files/:fileId/info', ({ space, me, params, query }) => {
    const file = fileFor(space, openable(space, params.fileId, me), me);
    // The added parameter makes `serveContent` answer with a `Content-Disposition` header, so that
    // a browser saves the file instead of showing it.
    return { file: query.has('download') ? { ...file, url: `${file.url}?download=1` } : file };
  });

  routes.needing('file-previews').member('GET /api/files/:fileId/preview', ({ space, me, params }) => {
    const { url, contentType } = currentOf(openable(space, params.fileId, me));
    // Bytes that are no longer kept give an empty preview, not an error.
    const text = bytesAt(space.world, url)?.toString('utf8') ?? '';
    // The content type comes from the client, so a NUL character also rules out binary data that
    // is sent under another type.
    if (/^(image|video|audio)\//.test(contentType) || text.includes('\0'))
      throw badRequest('That file is no text.');
    return { text: text.slice(0, PREVIEW_CHARACTERS), truncated: text.length > PREVIEW_CHARACTERS };
  });

  routes.member('POST /api/files/:fileId/view', ({ space, me, params }) => {
    openable(space, params.fileId, me).viewedAt.set(me.id, space.now());
  });

  routes.member('DELETE /api/files/:fileId', ({ space, me, params }) => {
    const file = openable(space, params.fileId, me);
    // Opening a file isn't enough here: deleting takes it out of every conversation, not just the
    // caller's.
    if (!owns(space, file, me)) throw forbidden('Only the person who shared a file can delete it.');
    deleteFile(space, file);
  });

  routes.member('POST /api/files/:fileId/transcribe', ({ space, me, params }) => {
    transcribe(space, openable(space, params.fileId, me));
  });
}

/** A message with files: new ones, ones that are shared again, or both. */
function upload(
  { space, me, params, fields, uploads }: MemberCall<'roomId'>,
  isClip: boolean,
): MessageRecord {
  const conversation = writable(space, params.roomId, me);
  // A clip's poster comes under its own field and mustn't become a file of the message.
  const sent = uploads.filter(({ field }) => field === 'file');
  if (sent.length === 0) throw badRequest('There is no file in that form.');
  // A workspace without a limit gets 0, which lets only empty files through.
  const { files: storage, maxUploadBytes = 0 } = space.record.capabilities;
  if (!storage) throw conflict("File storage isn't set up. Ask a workspace owner.");
  if (sent.some(({ bytes }) => bytes.length > maxUploadBytes)) throw tooBig();
  const body = checkedBody(fields.optionalText('body'), true);
  const parentId = threadIn(space, conversation, fields.optionalText('parentId'));
  // Stands before `storeFile`, like the checks above, so that a refused share leaves no new file
  // behind without a message.
  const again = shareAgain(space, fields.ids('fileIds'), conversation, me, fields.flag('confirmWider'));
  const poster = uploads.find(({ field }) => field === 'poster');
  const clip = isClip ? clipFrom(space.world, fields, poster) : null;
  const place = { uploadedBy: me.id, createdAt: space.now(), roomId: conversation.record.id, clip };
  // Files of one call share a single `createdAt`. Listing tells them apart by id, which
  // `storeFile` makes anew for each.
  const stored = sent.map((one) => storeFile(space, one, place));
  // Files that are shared again come before the new ones, whatever their order in the form.
  const attachments = [...again, ...stored].map(attachmentOf);
  const message = post(space, conversation, { body, parentId, authorMemberId: me.id, attachments });
  // Has to follow `post`, which gives the message its id. Until then a new file's place has null
  // there.
  bind([...again, ...stored], message);
  const [first] = stored;
  // Only a clip that came without a transcript is transcribed unasked, and only where the
  // workspace has that set to "always". Otherwise it takes the transcribe call.
  if (first && clip && !clip.transcript && space.record.capabilities.transcription === 'always') {
    transcribe(space, first);
  }
  return message;
}
