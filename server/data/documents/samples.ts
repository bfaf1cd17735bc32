/*
 * Makes the contents of the demo files in memory. `sampleOf` picks a maker by the ending of a file
 * name and gets the buffer from `sampleContent`, which builds a kind when it is first asked for
 * and then keeps it. The PDF, docx and pptx are assembled by hand from text, so their object
 * numbers, part names and relation ids must agree with each other. Libraries do the zipping and
 * write the workbook.
 */
import { extname } from 'node:path';
import { utils, write } from '@e965/xlsx';
import { strToU8, zipSync } from 'fflate';
import { sitePhoto } from '../../pictures';

const title = '滨江花园一期 现场资料';
/**
 * These texts go into the XML of docx and pptx unescaped, so they must not contain & or <.
 */
const lines = [
  '一、本工程按施工组织设计组织施工。',
  '二、每道工序完成后由监理公司验收。',
  '三、发现问题当天记录并通知责任单位。',
];

/**
 * The PDF font's encoding, UniGB-UCS2-H, reads two bytes per character with the high byte first,
 * but Node writes UTF-16 with the low byte first, hence the swap. 一 becomes 4e00.
 */
const ucs2 = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex');

/** A PDF with a portrait and a landscape page, in fonts that every viewer has. */
function pdf(): Buffer {
  const [short, long] = [595, 842];
  // PDF measures from the lower edge, so the position falls with each row: on the page 842 high,
  // the rows are at 760, 724, 688 and 652. The first one is the heading in a larger size.
  const page = (texts: string[], height: number) => {
    const rows = texts.map(
      (text, index) => `BT /F1 ${index ? 14 : 22} Tf 60 ${height - 82 - index * 36} Td <${ucs2(text)}> Tj ET`,
    );
    // The texts are hex digits, so the stream is pure ASCII and its number of characters is the
    // number of bytes that /Length requires.
    const stream = rows.join('\n');
    return `<</Length ${stream.length}>>\nstream\n${stream}\nendstream`;
  };
  const pageObject = (content: number, width: number, height: number) =>
    `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${width} ${height}]/Contents ${content} 0 R/Resources<</Font<</F1 5 0 R>>>>>>`;
  // An object's number is its place in this list plus one, and references such as 5 0 R are
  // written out. Whoever inserts or moves an object has to adapt them: 3 and 4 are the pages, 5 to
  // 7 the font, 8 and 9 the page contents.
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R 4 0 R]/Count 2>>',
    pageObject(8, short, long),
    pageObject(9, long, short),
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[6 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 4>>/FontDescriptor 7 0 R/DW 1000>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
    page([title, ...lines], long),
    page(['第二页 验收记录', ...lines], short),
  ];
  let text = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // Taken before the object is appended, so it points to the object's first byte. The first
    // offset is 9, the length of the header line.
    const offset = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    // A cross-reference entry must have exactly 20 bytes, so the space before the line break is
    // needed.
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  // One more than the objects, because the table begins with the entry for the free object 0.
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}`;
  // `text` does not contain the table yet, so its length is the table's offset, as startxref needs
  // it. With latin1, one character is one byte, which keeps the offsets right.
  return Buffer.from(
    `${text}${table}trailer\n<</Size ${size}/Root 1 0 R>>\nstartxref\n${text.length}\n%%EOF\n`,
    'latin1',
  );
}

const packed = (files: Record<string, string>) =>
  Buffer.from(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))));

const xml = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const office = 'http://schemas.openxmlformats.org';
/**
 * Targets are relative to the folder of the part that owns the relations, hence the ../ between
 * the folders of slides, layouts and masters.
 */
const relations = (list: [id: string, type: string, target: string][]) =>
  `${xml}<Relationships xmlns="${office}/package/2006/relationships">${list
    .map(
      ([id, type, target]) =>
        `<Relationship Id="${id}" Type="${office}/officeDocument/2006/relationships/${type}" Target="${target}"/>`,
    )
    .join('')}</Relationships>`;
/**
 * The defaults cover relations and plain XML. Parts with a type of their own need an override,
 * whose path starts with a slash, unlike the paths in the archive.
 */
const contentTypes = (parts: [path: string, type: string][]) =>
  `${xml}<Types xmlns="${office}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/>${parts
    .map(
      ([path, type]) =>
        `<Override PartName="${path}" ContentType="application/vnd.openxmlformats-officedocument.${type}+xml"/>`,
    )
    .join('')}</Types>`;

function docx(): Buffer {
  // Word counts font sizes in half points, so 36 is 18 pt.
  const paragraph = (text: string, size: number) =>
    `<w:p><w:r><w:rPr><w:sz w:val="${size}"/></w:rPr><w:t>${text}</w:t></w:r></w:p>`;
  const body = [paragraph(title, 36), ...lines.map((line) => paragraph(line, 24))].join('');
  return packed({
    '[Content_Types].xml': contentTypes([['/word/document.xml', 'wordprocessingml.document.main']]),
    '_rels/.rels': relations([['rId1', 'officeDocument', 'word/document.xml']]),
    'word/document.xml': `${xml}<w:document xmlns:w="${office}/wordprocessingml/2006/main"><w:body>${body}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/><w:pgMar w:top="1440" w:right="1440" w:bottom="1440" w:left="1440"/></w:sectPr></w:body></w:document>`,
  });
}

function xlsx(): Buffer {
  const rows = [
    ['工序', '计划完成', '责任单位'],
    ['基础', '3月15日', '建工一公司'],
    ['主体结构', '8月30日', '建工一公司'],
    ['机电安装', '11月20日', '机电公司'],
  ];
  // The sheet name must be the same in both places, since the sheets are looked up by the names in
  // SheetNames.
  return write({ SheetNames: ['进度计划'], Sheets: { 进度计划: utils.aoa_to_sheet(rows) } }, { type: 'buffer' });
}

function pptx(): Buffer {
  const main = `xmlns:a="${office}/drawingml/2006/main" xmlns:r="${office}/officeDocument/2006/relationships" xmlns:p="${office}/presentationml/2006/main"`;
  const group =
    '<p:nvGrpSpPr><p:cNvPr id="1" name=""/><p:cNvGrpSpPr/><p:nvPr/></p:nvGrpSpPr><p:grpSpPr><a:xfrm><a:off x="0" y="0"/><a:ext cx="0" cy="0"/><a:chOff x="0" y="0"/><a:chExt cx="0" cy="0"/></a:xfrm></p:grpSpPr>';
  // Positions are in EMU, 914,400 to the inch, and the font size is in hundredths of a point, so
  // 3200 is 32 pt.
  const box = (id: number, text: string, top: number, size: number) =>
    `<p:sp><p:nvSpPr><p:cNvPr id="${id}" name="文本${id}"/><p:cNvSpPr txBox="1"/><p:nvPr/></p:nvSpPr><p:spPr><a:xfrm><a:off x="600000" y="${top}"/><a:ext cx="8000000" cy="700000"/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></p:spPr><p:txBody><a:bodyPr/><a:p><a:r><a:rPr lang="zh-CN" sz="${size}"/><a:t>${text}</a:t></a:r></a:p></p:txBody></p:sp>`;
  const shapes = [
    box(2, title, 600_000, 3200),
    ...lines.map((line, index) => box(index + 3, line, 1_800_000 + index * 800_000, 2000)),
  ];
  // Slide, layout and master share this frame. `more` takes what has to follow the common slide
  // data, here the master's colour map and its list of layouts.
  const sheet = (name: string, inner: string, more = '') =>
    `${xml}<p:${name} ${main}><p:cSld><p:spTree>${group}${inner}</p:spTree></p:cSld>${more}</p:${name}>`;
  const map =
    '<p:clrMap bg1="lt1" tx1="dk1" bg2="lt2" tx2="dk2" accent1="accent1" accent2="accent2" accent3="accent3" accent4="accent4" accent5="accent5" accent6="accent6" hlink="hlink" folHlink="folHlink"/>';
  const colour = (name: string, value: string) => `<a:${name}><a:srgbClr val="${value}"/></a:${name}>`;
  // The schema of the theme prescribes this order of the colours.
  const colours = [
    'dk1:000000',
    'lt1:FFFFFF',
    'dk2:333333',
    'lt2:EEEEEE',
    'accent1:3366CC',
    'accent2:CC6633',
    'accent3:669933',
    'accent4:996699',
    'accent5:339999',
    'accent6:CC9933',
    'hlink:3366CC',
    'folHlink:996699',
  ]
    .map((pair) => colour(...(pair.split(':') as [string, string])))
    .join('');
  const font = '<a:latin typeface="Arial"/><a:ea typeface=""/><a:cs typeface=""/>';
  // The presentation refers to master, slide and theme, the slide to its layout, and layout and
  // master to each other. An r:id in a part's XML must occur in the relations of that same part.
  return packed({
    '[Content_Types].xml': contentTypes([
      ['/ppt/presentation.xml', 'presentationml.presentation.main'],
      ['/ppt/slides/slide1.xml', 'presentationml.slide'],
      ['/ppt/slideLayouts/slideLayout1.xml', 'presentationml.slideLayout'],
      ['/ppt/slideMasters/slideMaster1.xml', 'presentationml.slideMaster'],
      ['/ppt/theme/theme1.xml', 'theme'],
    ]),
    '_rels/.rels': relations([['rId1', 'officeDocument', 'ppt/presentation.xml']]),
    'ppt/presentation.xml': `${xml}<p:presentation ${main}><p:sldMasterIdLst><p:sldMasterId id="2147483648" r:id="rId1"/></p:sldMasterIdLst><p:sldIdLst><p:sldId id="256" r:id="rId2"/></p:sldIdLst><p:sldSz cx="9144000" cy="5143500"/><p:notesSz cx="6858000" cy="9144000"/></p:presentation>`,
    'ppt/_rels/presentation.xml.rels': relations([
      ['rId1', 'slideMaster', 'slideMasters/slideMaster1.xml'],
      ['rId2', 'slide', 'slides/slide1.xml'],
      ['rId3', 'theme', 'theme/theme1.xml'],
    ]),
    'ppt/slides/slide1.xml': sheet('sld', shapes.join('')),
    'ppt/slides/_rels/slide1.xml.rels': relations([['rId1', 'slideLayout', '../slideLayouts/slideLayout1.xml']]),
    'ppt/slideLayouts/slideLayout1.xml': sheet('sldLayout', ''),
    'ppt/slideLayouts/_rels/slideLayout1.xml.rels': relations([
      ['rId1', 'slideMaster', '../slideMasters/slideMaster1.xml'],
    ]),
    'ppt/slideMasters/slideMaster1.xml': sheet(
      'sldMaster',
      '',
      `${map}<p:sldLayoutIdLst><p:sldLayoutId id="2147483649" r:id="rId1"/></p:sldLayoutIdLst>`,
    ),
    'ppt/slideMasters/_rels/slideMaster1.xml.rels': relations([
      ['rId1', 'slideLayout', '../slideLayouts/slideLayout1.xml'],
      ['rId2', 'theme', '../theme/theme1.xml'],
    ]),
    'ppt/theme/theme1.xml': `${xml}<a:theme xmlns:a="${office}/drawingml/2006/main" name="Office"><a:themeElements><a:clrScheme name="Office">${colours}</a:clrScheme><a:fontScheme name="Office"><a:majorFont>${font}</a:majorFont><a:minorFont>${font}</a:minorFont></a:fontScheme><a:fmtScheme name="Office"><a:fillStyleLst/><a:lnStyleLst/><a:effectStyleLst/><a:bgFillStyleLst/></a:fmtScheme></a:themeElements></a:theme>`,
  });
}

/**
 * The keys double as the endings that `sampleOf` recognises and as the members of SampleKind, so a
 * new maker extends both.
 */
const makers = {
  pdf,
  docx,
  xlsx,
  pptx,
  txt: () => Buffer.from(`${[title, ...lines].join('\n')}\n`),
  png: () => sitePhoto([150, 170, 150]),
  /** For formats that only other programs can open. */
  other: () => Buffer.from(title),
};

export type SampleKind = keyof typeof makers;

const made = new Map<SampleKind, Buffer>();

export const sampleContent = (kind: SampleKind): Buffer => {
  // Seeding asks for the same few kinds thousands of times, so a kind is made once. Callers share
  // the buffer: a change in place would show up in every file of that kind.
  const content = made.get(kind) ?? makers[kind]();
  made.set(kind, content);
  return content;
};

/** The content of a demo file, by its name. */
export const sampleOf = (name: string) => {
  const ending = extname(name).slice(1).toLowerCase();
  // hasOwn ignores inherited members, so a name like a.constructor finds no maker. A missing
  // ending, or one like zip or rvt, leads to `other`.
  const kind = (Object.hasOwn(makers, ending) ? ending : 'other') as SampleKind;
  return { kind, content: sampleContent(kind) };
};
