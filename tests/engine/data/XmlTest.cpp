#include "engine/data/Xml.h"

#include <gtest/gtest.h>

#include <pugixml.hpp>

#include "engine/app/World.h"
#include "support/TestLog.h"

namespace engine {
namespace {

TEST(XmlTest, DropsCommentsAndDoctypes) {
  auto document = ParseXml(
      "\xEF\xBB\xBF<?xml version=\"1.0\"?><!DOCTYPE a [<!ENTITY file SYSTEM \"file:///etc/hostname\">]>"
      "<a><!-- gone --><b x=\"1 &lt; 2\">&file;</b></a>");
  ASSERT_TRUE(document);
  EXPECT_EQ(std::distance(document->begin(), document->end()), 1);
  auto a = document->child("a");
  EXPECT_EQ(std::distance(a.begin(), a.end()), 1);
  EXPECT_STREQ(a.child("b").attribute("x").value(), "1 < 2");
  EXPECT_STREQ(a.child("b").text().get(), "&file;");
}

TEST(XmlTest, BrokenTextsAreNone) {
  World world;
  TestLog log;
  for (const char* text : {"", "no tags", "<a>", "<a></b>", "<a b=1/>", "<!-- only this -->"})
    EXPECT_FALSE(ParseXml(text)) << text;
  EXPECT_EQ(log.Count("an XML text cannot be read"), 6);
}

}  // namespace
}  // namespace engine
