#!/usr/bin/python3
"""Makes assets/fonts/writing.ttf from content/data/strokes: the characters as children write them. Needs python3-fonttools.

make_tables.py runs before it. The font is part of the project: nobody needs this to build, test or run it.
"""
import re
import shutil
from datetime import date
from pathlib import Path

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.recordingPen import RecordingPen
from fontTools.pens.reverseContourPen import ReverseContourPen
from fontTools.pens.areaPen import AreaPen
from fontTools.pens.ttGlyphPen import TTGlyphPen

ROOT = Path(__file__).parent.parent.parent
SQUARE, LOWER_EDGE = 1024, -124
COUNTS = {"M": 2, "L": 2, "Q": 4, "C": 6, "Z": 0}


def draw(outline, pen):
    """The path of a stroke: "M475 485Q547 653 563 683…Z"."""
    for command, numbers in re.findall(r"([MLQCZ])([^MLQCZ]*)", outline):
        values = [float(n) for n in re.findall(r"-?[\d.]+", numbers)]
        for i in range(0, max(len(values), 1), COUNTS[command] or 1):
            points = list(zip(values[i:i + COUNTS[command]:2], values[i + 1:i + COUNTS[command]:2]))
            {"M": pen.moveTo, "L": pen.lineTo, "Q": pen.qCurveTo, "C": pen.curveTo, "Z": pen.closePath}[command](*points)


def glyph_of(outlines):
    """Draws all strokes the same way round, so that nothing is cut out where they cross."""
    pen = TTGlyphPen(None)
    smooth = Cu2QuPen(pen, max_err=1)
    for outline in outlines:
        area, stroke = AreaPen(), RecordingPen()
        draw(outline, area)
        draw(outline, stroke)
        stroke.replay(ReverseContourPen(smooth) if area.value > 0 else smooth)
    return pen.glyph()


def main():
    rows = [line.split("\t") for line in (ROOT / "content/data/strokes/strokes.tsv").read_text("utf-8").splitlines()[2:]]
    glyphs = {".notdef": TTGlyphPen(None).glyph()} | {f"uni{ord(c):04X}": glyph_of(outlines.split("|")) for c, outlines, _ in rows}
    font = FontBuilder(SQUARE, isTTF=True)
    font.setupGlyphOrder(list(glyphs))
    font.setupCharacterMap({ord(c): f"uni{ord(c):04X}" for c, *_ in rows})
    font.setupGlyf(glyphs)
    font.setupHorizontalMetrics({name: (SQUARE, getattr(glyph, "xMin", 0)) for name, glyph in glyphs.items()})
    font.setupHorizontalHeader(ascent=SQUARE + LOWER_EDGE, descent=LOWER_EDGE)
    font.setupNameTable({"familyName": "Mokala Writing", "styleName": "Regular", "licenseDescription": "Arphic Public License: ARPHICPL.TXT",
                         "description": f"Put together on {date.today()} from the strokes of hanzi-writer-data, which took them from the font AR PL KaitiM GB"})
    font.setupOS2(sTypoAscender=SQUARE + LOWER_EDGE, sTypoDescender=LOWER_EDGE)
    font.setupPost(keepGlyphNames=False)
    (ROOT / "assets/fonts").mkdir(exist_ok=True)
    shutil.copy(ROOT / "content/data/strokes/ARPHICPL.TXT", ROOT / "assets/fonts")
    font.save(ROOT / "assets/fonts/writing.ttf")


if __name__ == "__main__":
    main()
