/**
 * Holds the talk of a whole team as one plain script, oldest first. Headings after == count
 * workdays down from 24 to 1, then come "today" and "unread". Lines below a dated heading start
 * with a time of day; the last two sections use offsets before now, so -4h50 is four hours and
 * fifty minutes ago. An indented line answers the unindented one above it. Braces at the end carry
 * extras: an emoji with the handles that chose it, a file, a pin or an id. Keep times rising
 * within a section, and escape any backtick, since it would end the literal.
 */
export const GENERAL = `
== 24 workdays ago
09:05 ana: Morning everyone. A new season begins: three new lines go live this week, and we have a real date for 3.0. The plan is in #release-3, the fun stays in #random. {👍 ben cleo greta jonas} {🎉 mira}
09:11 mira: Norvik Line signed last night! Their captain asked whether the app works "when the fog eats the phone signal". I said it will. {🎉 ana ben cleo emi greta hugo ines jonas}
  09:14 ben: It will. Tickets are stored on the phone from 3.0 on.
  09:20 mira: Then I didn't lie. Good morning to you too.
09:40 luca: Expenses for last month are due today. Yes, the boat tickets count. Yes, all of them.
== 21 workdays ago
10:02 greta: Support had 64 letters yesterday, half of what we're used to. The new "Is it late?" line on the first screen is doing that. {❤️ cleo ana}
10:09 cleo: I'm printing this and hanging it over my desk.
16:30 jonas: The office network gets a new router tonight at 19:00. Ten minutes of quiet, then it's faster.
16:31 farid: "Ten minutes." I'll bring a book.
== 18 workdays ago
09:31 ana: Welcome Kemi, who joins us for quality today! She has broken more apps than the rest of us have written. {👋 ben cleo emi farid greta hugo ines jonas luca mira}
09:35 kemi: Hi all! I already found something in the lift, but that may be out of scope.
  09:36 jonas: The lift is legacy. Nobody dares to touch it.
09:52 emi: Welcome! Ask me anything about the Android side, I'll answer while you sleep.
== 15 workdays ago
11:15 ines: The harbour newspaper wants a picture of the team on the quay, Thursday at 14:00. Wear something that isn't grey. {👍 ana cleo mira} {😬 ben farid}
11:18 farid: Define grey.
11:19 ines: You, Farid. Everything you own.
== 12 workdays ago
09:10 ana: Numbers from last week: 18,400 tickets, 2 % refunds, 91 % of passengers opened theirs without help. That last one was 78 % in spring. Thank you all. {file sales-last-week.png} {🎉 ben cleo emi farid greta hugo jonas kemi luca mira}
  09:14 luca: The refunds alone used to cost more than the server. Now it's the other way round.
  09:15 jonas: I feel seen.
== 9 workdays ago
13:05 hugo: Whoever left the espresso machine on over the weekend: it's a sauna in there. I made bread in it.
13:07 greta: Is there any left?
13:08 hugo: There was a time window. It closed.
== 7 workdays ago
09:03 ana: Reminder: no meetings on Wednesdays. I moved the two that sneaked in. {👍 ben cleo emi hugo jonas kemi}
15:44 mira: Saltholm's harbour master sends greetings and a crate of smoked fish. It is in the kitchen. You will find it. {😂 ben farid hugo jonas} {🐟 greta kemi}
== 5 workdays ago
09:22 jonas: Everybody's laptops want an update this week. It takes twelve minutes and one coffee.
10:40 kemi: Test passengers wanted: ten minutes, one cold boat, free soup. Write me.
  10:42 greta: Me!
  10:43 luca: Is the soup an expense?
  10:45 kemi: The soup is quality assurance.
== 3 workdays ago
09:08 ana: 3.0 goes out this week. What is left stands in #release-3. If something worries you, say it there and say it early. {👍 ben cleo emi greta hugo jonas kemi}
14:20 farid: The yearly report on waiting times is done. Short version: people don't mind waiting, they mind not knowing. {file waiting-times.pdf} {pin ana}
  14:27 cleo: That sentence is our whole product.
== 1 workday ago
09:15 greta: Good morning from a very quiet inbox.
09:16 ben: Don't. Say. That.
17:48 ana: Thank you for today. Go home, look at some water. {🌊 cleo hugo mira jonas}
== today
-4h50 mira: Outer Isles called: they want to switch before winter. That would make eleven lines. {:ferry: ana ben jonas}
-4h35 luca: Eleven lines need a twelfth invoice template. I'll draw one.
== unread
-1h40 jonas: @room The lift is being repaired today. Use the stairs, or the ladder if you miss the boats.
-1h32 kemi: I knew it.
-52m greta: @ana the newspaper picture is out: you're on page three, and Farid is wearing yellow. {file quay-photo.png} {😂 ben hugo kemi mira} {id newspaper}
`;
