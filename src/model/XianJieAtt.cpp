/*
 * Expands the record macro and instantiates Lazy for XianJieAtt.
 */
#include "model/XianJieAtt.h"
#include "engine/RecordCode.h"

RECORD_CODE(XianJieAtt)
template class Lazy<XianJieAtt>;
