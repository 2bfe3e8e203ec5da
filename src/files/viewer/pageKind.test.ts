/*
 * Checks which kind comes of a name and a media type, also where one of them is missing, vague or
 * at odds with the other.
 */
import { pageKind } from './pageKind';

test.each([
  ['sketch.svg', 'image/svg+xml', 'image'],
  ['sketch.xml', 'image/svg+xml', 'image'],
  ['report.pdf', '', 'pdf'],
  ['stops.csv', 'application/octet-stream', 'text'],
  ['README', 'text/plain', 'text'],
  ['main.rs', '', 'text'],
  ['plan.docx', 'application/msword', 'card'],
  ['plan.docx', 'text/plain', 'text'],
  ['sales.xlsx', '', 'card'],
])('%s of type "%s": %s', (name, contentType, kind) => expect(pageKind({ name, contentType })).toBe(kind));
